import check from '@tabler/icons/outline/check.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import './FilterDrawer.css';
import './StageTabs.css';

/** A stage as the server counts it. */
interface Stage<V> {
  ID: V;
  CatalogueName: string;
  Count: number | string;
}

interface StageTabsProps<V> {
  /** Their place is kept while they load. */
  stages?: readonly Stage<V>[];
  /** The colour of a count: "back-0" to "back-3". */
  classOf?: (stage: V) => string | undefined;
  chosen?: V;
  /** Receives nothing when the choice is taken back. */
  onChoose?: (value?: V) => void;
}

/** The stages of what is listed below, with how many are in each. */
export function StageTabs<V extends number | string>(props: StageTabsProps<V>) {
  const { stages, classOf, chosen, onChoose } = props;
  if (stages?.length === 0) return null;
  return (
    <div className="stages">
      {stages?.map(({ ID, CatalogueName, Count }) => {
        const isChosen = ID === chosen;
        return (
          <button
            key={ID}
            type="button"
            className={`tag-row ${isChosen ? 'am-tag-active' : ''}`}
            aria-pressed={isChosen}
            onClick={() => onChoose?.(isChosen ? undefined : ID)}
          >
            {isChosen && <Icon svg={check} />}
            <b className={classOf?.(ID)}>{Count}</b>
            {CatalogueName}
          </button>
        );
      })}
    </div>
  );
}
