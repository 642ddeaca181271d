import { Stepper } from 'antd-mobile';

interface QuantityProps {
  min?: number;
  max: number;
  value: number;
  onChange: (value: number) => void;
}

/** How many pieces. What is no number changes nothing, and a tap on it means none of the row around it. */
export const Quantity = ({ min = 0, max, value, onChange }: QuantityProps) => (
  <div onClick={event => event.stopPropagation()}>
    <Stepper
      allowEmpty
      min={min}
      max={Math.max(min, max)}
      disabled={max <= 0}
      value={value}
      onChange={count => count !== null && onChange(count)}
    />
  </div>
);
