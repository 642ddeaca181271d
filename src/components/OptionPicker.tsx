import { useState } from 'react';
import { Picker, type PickerOption } from './Picker';
import { PickerLabel } from './PickerLabel';

interface OptionPickerProps<V> {
  data: readonly PickerOption<V>[];
  value?: V;
  onChange: (value: V) => void;
  className?: string;
}

/** A small text that opens a choice. It names the first option until one is chosen. */
export function OptionPicker<V>({ data, value, onChange, className }: OptionPickerProps<V>) {
  const [chosen, setChosen] = useState<PickerOption<V>>();
  return (
    <Picker
      options={data}
      value={chosen ? chosen.value : value}
      onConfirm={(next, option) => {
        setChosen(option);
        onChange(next);
      }}
    >
      <PickerLabel className={className}>{(chosen ?? data[0])?.label}</PickerLabel>
    </Picker>
  );
}
