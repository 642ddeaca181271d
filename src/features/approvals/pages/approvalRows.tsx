/*
 * Turns a request from a list into what its row displays, differently for each tab. `approvalRows`
 * maps a tab to a function that returns an optional `mark` and the `lines` for `RecordRow`. The
 * number comes from the caller, so a page can decide which one to show. The components above it
 * are pieces that the tabs share, and nothing here holds state.
 */
import type { ReactNode } from 'react';
import type { ApprovalListItem } from '@/api/approvals/records';
import { TaskTab } from '@/api/flowstate/records';
import { Letter } from '@/components/Letter';
import type { RecordLine } from '@/components/RecordRow';
import { importanceLabel, taskFlagLabel } from '@/forms/lookups';
import { formatDateTime, formatRelativeTime } from '@/framework/utils/dates';

const Sender = ({ name, letter }: { name?: string; letter?: string }) => (
  <span className="sender">
    <Letter name={name} letter={letter} />
    {name}
  </span>
);

const Fact = ({ title, children }: { title: string; children: ReactNode }) => (
  <span>
    <span className="soft">{title}：</span>
    {children}
  </span>
);

/**
 * Indexed by `Importance`: 1 takes `orderstatus1` and 2 takes `late`. A further level needs its
 * class here as well as its label.
 */
const urgencies = ['', 'orderstatus1', 'late'];

/**
 * Takes a partial item because two of the tabs pass only `FlowName`; the importance then counts as
 * 0 and the 退 badge is left out.
 */
const Labels = ({ FlowName, Importance = 0, TaskRemark }: Partial<ApprovalListItem>) => (
  <span className="labels">
    <span className="state-style orderstatus7">{FlowName}</span>
    {importanceLabel(Importance) && (
      <span className={`state-style ${urgencies[Importance]}`}>{importanceLabel(Importance)}</span>
    )}
    {TaskRemark && <span className="state-style orderstatus5">退</span>}
  </span>
);

interface ApprovalRow {
  mark?: ReactNode;
  lines: RecordLine[];
}

const titled = (title: ReactNode, time?: string): RecordLine => ({
  value: (
    <span className="title">
      <span className="two-lines">{title}</span>
      {time && <span className="soft">{formatRelativeTime(time)}</span>}
    </span>
  ),
});

/** What the rows of each tab say. */
export const approvalRows: Record<TaskTab, (item: ApprovalListItem, number: ReactNode) => ApprovalRow> = {
  // Only an explicit `IsRead` of false makes the title bold; an item without the field looks as if
  // it had been read.
  [TaskTab.TODO]: (item, number) => ({
    mark: <Sender name={item.PreUser} letter={item.Bopomofo} />,
    lines: [
      {
        value: (
          <>
            [{taskFlagLabel(item.Flag)}] {item.IsRead === false ? <strong>{item.Title}</strong> : item.Title}
          </>
        ),
        look: 'headline',
        isCut: true,
      },
      {
        value: (
          <span className="facts">
            <Fact title="流水号">{number}</Fact>
            <Fact title="接收时间">{item.ConveyTime && formatRelativeTime(item.ConveyTime)}</Fact>
            <Fact title="发起人">{item.Inputer}</Fact>
            {item.TaskRemark && <span className="color-red">退回原因：{item.TaskRemark}</span>}
            <Labels {...item} />
          </span>
        ),
      },
    ],
  }),
  // With no `ConveyTime` and a `FinishTime` of 2026-12-20 10:00:00, the third line reads
  // 于2026-12-20 10:00:00 and stops there if `CurUser` is empty.
  [TaskTab.MYSTART]: (item, number) => ({
    lines: [
      titled(<strong>{item.Title}</strong>, item.StartTime),
      { text: '流水号', value: number },
      {
        value: (
          <>
            <span className="soft">于</span>
            {formatDateTime(item.ConveyTime || item.FinishTime)}
            {/* A finished request is with nobody. */}
            {item.CurUser && <span className="soft">提交给</span>}
            {item.CurUser}
          </>
        ),
      },
      { value: <Labels FlowName={item.FlowName} /> },
    ],
  }),
  // The title is part of a string here, so a missing one has to become empty text, or the row
  // would say `undefined`. In the JSX of the other tabs React leaves it out by itself.
  [TaskTab.MYHAND]: (item, number) => ({
    mark: <Sender name={item.LastCurUser} letter={item.Bopomofo} />,
    lines: [
      titled(`[${taskFlagLabel(item.Flag)}] ${item.Title ?? ''}`, item.ConveyTime),
      {
        value: (
          <span className="facts">
            <Fact title="流水号">{number}</Fact>
            <Fact title="发起人">{item.Inputer}</Fact>
            <Labels FlowName={item.FlowName} />
          </span>
        ),
      },
    ],
  }),
};
