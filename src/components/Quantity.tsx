import minus from '@tabler/icons/outline/minus.svg?raw';
import plus from '@tabler/icons/outline/plus.svg?raw';
import { useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { isPlainNumber, plainNumber } from '@/framework/utils/numbers';
import './Quantity.css';

interface QuantityProps {
  /** What is counted, for those who don't see it. */
  name: string;
  value: number;
  min?: number;
  max?: number;
  /** Takes 2.5 metres, too. */
  hasParts?: boolean;
  onChange: (value: number) => void;
}

/** How many pieces. A number counts as soon as it is typed, anything else never does. */
export function Quantity({ name, value, min = 0, max = Infinity, hasParts, onChange }: QuantityProps) {
  const [typed, setTyped] = useState<string>();
  const set = (count: number) => {
    const fitting = Math.max(min, Math.min(max, count));
    if (fitting !== value) onChange(fitting);
    return fitting === count;
  };
  const isNumber = (text: string) => isPlainNumber(text) && (hasParts || !text.includes('.'));
  const type = (text: string) => {
    const plain = plainNumber(text);
    // A "0" may be the beginning of "0.5".
    const isTaken = !isNumber(plain) || Number(plain) === 0 || set(Number(plain));
    setTyped(isTaken ? text : undefined);
  };
  const leave = () => {
    if (typed !== undefined && isNumber(plainNumber(typed))) set(Number(plainNumber(typed)));
    setTyped(undefined);
  };
  return (
    <div className="quantity-field" onClick={event => event.stopPropagation()}>
      <button
        type="button"
        className="less"
        aria-label={`减少${name}`}
        disabled={value <= min}
        onClick={() => set(value - 1)}
      >
        <Icon svg={minus} />
      </button>
      <input
        inputMode={hasParts ? 'decimal' : 'numeric'}
        aria-label={`${name}的数量`}
        disabled={max <= 0}
        value={typed ?? value}
        onChange={event => type(event.target.value)}
        onBlur={leave}
      />
      <button
        type="button"
        className="more"
        aria-label={`增加${name}`}
        disabled={value >= max}
        onClick={() => set(value + 1)}
      >
        <Icon svg={plus} />
      </button>
    </div>
  );
}
