import { OrderOverStatus } from './records';

const warnings: Record<number, [className: string, text: string] | undefined> = {
  [OrderOverStatus.WillTimeout]: ['soon', '即将超期'],
  [OrderOverStatus.Timeout]: ['overdue', '工单超期'],
};

/** The round mark at the left of a record: two characters of its kind, and whether its time runs out. */
export function OrderMark({
  kind,
  overStatus = OrderOverStatus.Normal,
}: {
  kind?: string;
  overStatus?: number;
}) {
  const [className = '', text] = warnings[overStatus] ?? [];
  return (
    <span className={`mark ${className}`}>
      {kind?.slice(0, 2)}
      {text && <b>{text}</b>}
    </span>
  );
}
