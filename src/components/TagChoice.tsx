import './TagChoice.css';

interface TagChoiceProps<V> {
  options: readonly { label: string; value: V }[];
  chosen: readonly V[];
  /** Receives all that are chosen, in the order of choosing. */
  onChange: (chosen: V[]) => void;
}

/** Tags of which any number can be chosen. */
export const TagChoice = <V,>({ options, chosen, onChange }: TagChoiceProps<V>) => (
  <div className="tag-choice">
    {options.map(({ label, value }) => {
      const isChosen = chosen.includes(value);
      return (
        <label key={String(value)} className={isChosen ? 'chosen' : ''}>
          <input
            type="checkbox"
            checked={isChosen}
            onChange={() => onChange(isChosen ? chosen.filter(each => each !== value) : [...chosen, value])}
          />
          {label}
        </label>
      );
    })}
  </div>
);
