import minus from '@tabler/icons/outline/minus.svg?raw';
import plus from '@tabler/icons/outline/plus.svg?raw';
import { useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { isPlainNumber, plainNumber } from '@/framework/utils/numbers';
import './Quantity.css';

/** How many there are. What was typed and is no number of pieces stays as it is, for the page to refuse. */
export type Count = number | string;

interface QuantityProps {
  /** What is counted, for those who don't see it. */
  name: string;
  value: Count;
  /** The buttons stop here. With `hasParts` a part of it can be typed. */
  min?: number;
  max?: number;
  /** Takes 2.5 metres, too. */
  hasParts?: boolean;
  onChange: (value: Count) => void;
}

/** How many pieces. What is typed counts at once. */
export function Quantity({ name, value, min = 0, max = Infinity, hasParts, onChange }: QuantityProps) {
  const [typed, setTyped] = useState<string>();
  const count = typeof value === 'number' ? value : undefined;
  const set = (next: Count, least = min) => {
    const fitting = typeof next === 'number' ? Math.min(max, Math.max(least, next)) : next;
    if (fitting !== value) onChange(fitting);
    setTyped(undefined);
  };
  /** 2.3 less one is 1.3, not 1.2999999999999998. */
  const step = (by: 1 | -1) => set(Number((count! + by).toFixed(9)));
  const read = (text: string): Count => {
    const plain = plainNumber(text);
    return isPlainNumber(plain) && (hasParts || !plain.includes('.')) ? Number(plain) : text;
  };
  const isNothing = (text: string) => Number(plainNumber(text)) === 0;
  const type = (text: string) => {
    // Nothing, or a "0", may be the beginning of "0.5".
    if (isNothing(text)) {
      setTyped(text);
      return;
    }
    const next = read(text);
    set(next, hasParts ? 0 : min);
    // "1.0" counts as 1, but may be the beginning of "1.05".
    if (typeof next === 'number' && next <= max && /\.\d*0$/.test(plainNumber(text))) setTyped(text);
  };
  const leave = () => {
    if (typed && isNothing(typed)) set(read(typed));
    setTyped(undefined);
  };
  const text = String(typed ?? value);
  return (
    <div className="quantity-field" onClick={event => event.stopPropagation()}>
      <button
        type="button"
        className="less"
        aria-label={`减少${name}`}
        disabled={count === undefined || count <= min}
        onClick={() => step(-1)}
      >
        <Icon svg={minus} />
      </button>
      <input
        inputMode={hasParts ? 'decimal' : 'numeric'}
        aria-label={`${name}的数量`}
        aria-invalid={count === undefined}
        disabled={max <= 0}
        value={text}
        // Shows all of it: 12345 must not look like 1234.
        style={{ width: `calc(${text.length}ch + 2px)` }}
        onChange={event => type(event.target.value)}
        onBlur={leave}
      />
      <button
        type="button"
        className="more"
        aria-label={`增加${name}`}
        disabled={count === undefined || count >= max}
        onClick={() => step(1)}
      >
        <Icon svg={plus} />
      </button>
    </div>
  );
}
