/*
 * Shows the history of a request in tabs: the steps taken, who was given it to read, and the
 * related requests if there are any. The logs, the files and the reasons for their absence come
 * from the caller; the only state kept here is the key of the chosen tab. That key picks a
 * function from `contents`, so only the open tab's content is built. Steps and readings share the
 * layout of `Entry`, while a related request is a row that reports its `BindTableID` through
 * `onOpen`.
 */
import { type ReactNode, useState } from 'react';
import type { RelateFile, TaskLogs, TaskReadLog, TaskWriteLog } from '@/api/approvals/records';
import { TaskFlag } from '@/api/flowstate/records';
import { HtmlContent } from '@/components/HtmlContent';
import { Letter } from '@/components/Letter';
import { Tabs } from '@/components/Tabs';
import { Tap } from '@/components/Tap';
import { taskLogStatusLabel } from '@/forms/lookups';
import { config } from '@/framework/config';
import { NoData } from '@/framework/frame/NoData';
import { formatDate, formatDateTime } from '@/framework/utils/dates';
import './ApprovalTabs.css';

interface ApprovalTabsProps {
  logs?: TaskLogs;
  /** In place of logs that are not there: that they are coming, or why they aren't. */
  missing?: ReactNode;
  relateFiles?: readonly RelateFile[];
  /** Why there are no related requests, if they could not be loaded. */
  missingFiles?: ReactNode;
  /** Opens a related request. */
  onOpen: (projectID: number) => void;
}

const minutes = (time?: string) => formatDate(time, 'yyyy-MM-dd hh:mm');

/** What became of a step is told by its colour, too. */
const statusClasses: Record<number, string> = {
  [-40]: 'orderstatus5',
  [-10]: 'orderstatus6',
  20: 'orderstatus1',
};

interface EntryProps {
  name: string;
  letter?: string;
  status?: string;
  statusClass?: string;
  children: ReactNode;
}

/**
 * A `statusClass` passed as undefined also becomes `orderstatus7`. `Step` relies on this for the
 * first step and for statuses that `statusClasses` does not list.
 */
const Entry = ({ name, letter, status, statusClass = 'orderstatus7', children }: EntryProps) => (
  <li>
    <Letter name={name} letter={letter} />
    <div className="lines">
      <p className="title">
        <strong className="ellipsis">{name}</strong>
        {status && <span className={`state-style ${statusClass}`}>{status}</span>}
      </p>
      {children}
    </div>
  </li>
);

/** The addresses of its pictures begin at the server, unless they are whole. */
const opinionHtml = (html: string): string =>
  html.replace(
    /(\ssrc=["'])(?![a-z]+:|\/\/)\/?/gi,
    (_, start: string) => `${start}${config.server.url ?? ''}`,
  );

/** The first step is always the submission. */
const Step = ({ log, isFirst }: { log: TaskWriteLog; isFirst: boolean }) => (
  <Entry
    name={log.CurUser}
    letter={log.Bopomofo}
    status={isFirst ? '已提交' : taskLogStatusLabel(log.Status)}
    statusClass={isFirst ? undefined : statusClasses[log.Status]}
  >
    <p>
      {log.CurNode} <span className="soft">{minutes(log.ConveyTime || log.FinishTime)}</span>
    </p>
    {log.Flag === TaskFlag.HQJD && <p className="soft">已会签</p>}
    {log.SignContent && <HtmlContent className="said" html={opinionHtml(log.SignContent)} />}
  </Entry>
);

const Reading = ({ log }: { log: TaskReadLog }) => {
  // Only -1 counts as read. With another value, or none, the entry says 未阅 and leaves out the
  // reading time.
  const isRead = log.ReadedStatus === -1;
  return (
    <Entry
      name={log.CurUser}
      letter={log.Bopomofo}
      status={isRead ? '已阅' : '未阅'}
      statusClass={isRead ? 'orderstatus6' : 'orderstatus1'}
    >
      <p className="soft">于{minutes(log.ConveyTime)}送达</p>
      {isRead && <p className="soft">{minutes(log.ReadTime)}</p>}
    </Entry>
  );
};

const Related = ({ file, onOpen }: { file: RelateFile; onOpen: ApprovalTabsProps['onOpen'] }) => (
  <Tap className="record" onClick={() => onOpen(file.BindTableID)}>
    <div className="lines">
      <p className="headline two-lines">
        <strong>{file.Title}</strong>
      </p>
      <p>
        <span className="soft">流水号：</span>
        {file.BindTableID}
      </p>
      <p>
        <span className="soft">创建人：</span>
        {file.Inputer}
      </p>
      <p>
        <span className="soft">创建时间：</span>
        {formatDateTime(file.InputTime)}
      </p>
    </div>
  </Tap>
);

const log = (entries: ReactNode[]) =>
  entries.length ? <ol className="person-log">{entries}</ol> : <NoData />;

/** What has happened to a request: who decided on it, who received it to read, and what belongs to it. */
export function ApprovalTabs({ logs, missing, relateFiles = [], missingFiles, onOpen }: ApprovalTabsProps) {
  const [chosen, setChosen] = useState('steps');
  // Without logs both lists are empty, so the tabs look at `logs` itself to tell an empty history
  // from one that is not there.
  const { ProjectTaskWriteLogs: steps = [], ProjectTaskReadLogs: readings = [] } = logs ?? {};
  // The related tab appears only when there are files or a reason for their absence. Both entries
  // use the key `related`, so a caller should give one or the other; if both are given, the
  // content shows the reason.
  const tabs = [
    { key: 'steps', title: '流转日志' },
    { key: 'readings', title: '传阅记录' },
    ...(relateFiles.length ? [{ key: 'related', title: `相关文件 (${relateFiles.length})` }] : []),
    ...(missingFiles ? [{ key: 'related', title: '相关文件' }] : []),
  ];
  // The related tab can vanish while it is chosen, for example when `relateFiles` becomes empty.
  // `chosen` then matches no tab and the steps are shown; if the tab comes back, it is open again.
  const open = tabs.some(({ key }) => key === chosen) ? chosen : 'steps';
  const contents: Record<string, () => ReactNode> = {
    // Nothing sorts the logs here, and the entry at index 0 is labelled 已提交 whatever its status,
    // so they have to arrive with the submission first.
    steps: () =>
      logs
        ? log(steps.map((entry, index) => <Step key={index} log={entry} isFirst={index === 0} />))
        : missing,
    readings: () =>
      logs ? log(readings.map((entry, index) => <Reading key={index} log={entry} />)) : missing,
    related: () =>
      missingFiles || (
        <div className="card">
          {relateFiles.map(file => (
            <Related key={file.BindTableID} file={file} onOpen={onOpen} />
          ))}
        </div>
      ),
  };
  return (
    <section className="tabs-card">
      <Tabs tabs={tabs} open={open} onOpen={setChosen} />
      {contents[open]()}
    </section>
  );
}
