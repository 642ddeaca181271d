import { useId } from 'react';
import type { PickerOption } from './Picker';

interface SegmentedProps<V> {
  /** What is chosen here, for those who don't see it. */
  name: string;
  options: readonly PickerOption<V>[];
  value?: V;
  onChange: (value: V) => void;
  className?: string;
}

/** A choice between a few things side by side, all of them in view. */
export function Segmented<V>({ name, options, value, onChange, className = '' }: SegmentedProps<V>) {
  const group = useId();
  return (
    <div className={`adm-segmented ${className}`} role="radiogroup" aria-label={name}>
      {options.map((option, index) => {
        const isChosen = option.value === value;
        return (
          <label
            key={index}
            className={isChosen ? 'adm-segmented-item adm-segmented-item-selected' : 'adm-segmented-item'}
          >
            <input type="radio" name={group} checked={isChosen} onChange={() => onChange(option.value)} />
            {option.label}
          </label>
        );
      })}
    </div>
  );
}
