import check from '@tabler/icons/outline/check.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import './FilterDrawer.css';
import './StageTabs.css';

interface Stage<V> {
  value: V;
  label: string;
  count: number | string;
  /** The colour of the count: "back-0" to "back-3". */
  className?: string;
}

interface StageTabsProps<V> {
  /** Their place is kept while they load. */
  stages?: readonly Stage<V>[];
  chosen?: V;
  /** Receives nothing when the choice is taken back. */
  onChoose?: (value?: V) => void;
}

/** The stages of what is listed below, with how many are in each. */
export const StageTabs = <V extends number | string>({ stages, chosen, onChoose }: StageTabsProps<V>) => (
  <div className="stages">
    {stages?.map(({ value, label, count, className }) => {
      const isChosen = value === chosen;
      return (
        <button
          key={value}
          type="button"
          className={`tag-row ${isChosen ? 'am-tag-active' : ''}`}
          aria-pressed={isChosen}
          onClick={() => onChoose?.(isChosen ? undefined : value)}
        >
          {isChosen && <Icon svg={check} />}
          <b className={className}>{count}</b>
          {label}
        </button>
      );
    })}
  </div>
);
