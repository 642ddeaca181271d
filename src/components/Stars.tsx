/*
 * Shows a rating as five stars in one of two forms: a single labelled image without `onChange`, a
 * group of radio buttons with it.
 */
import star from '@tabler/icons/outline/star.svg?raw';
import { useId } from 'react';
import { Icon } from '@/framework/frame/Icon';
import './Stars.css';

interface StarsProps {
  value: number;
  /** Lets the user choose. */
  onChange?: (value: number) => void;
}

const all = [1, 2, 3, 4, 5];

/** How good something was, from one to five. */
export function Stars({ value, onChange }: StarsProps) {
  // Joins the five radios into a group of their own. Being a hook, it has to stand before the
  // early return.
  const name = useId();
  // A value of 3.5 lights stars 1 to 3, and 0 lights none.
  const drawing = (count: number) => <Icon key={count} svg={star} className={count <= value ? 'on' : ''} />;
  if (!onChange) {
    return (
      <div className="stars" role="img" aria-label={`${value}星`}>
        {all.map(drawing)}
      </div>
    );
  }
  return (
    <div className="stars" role="radiogroup">
      {all.map(count => (
        <label key={count}>
          {drawing(count)}
          <input
            type="radio"
            name={name}
            aria-label={`${count}星`}
            checked={count === value}
            onChange={() => onChange(count)}
          />
        </label>
      ))}
    </div>
  );
}
