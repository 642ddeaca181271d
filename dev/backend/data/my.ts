/*
 * Builds the sample data that hangs on single persons: favorites, face photos and the pictures of
 * requested photo changes. personal takes records that other modules have made, reduces those
 * worth marking to a common tuple of title, table, ID and time, and turns the sorted tuples into
 * favorites. The favorites and the face photo belong to the first person of the list, so the order
 * of people matters.
 */
import { readFileSync } from 'node:fs';
import type { AppVersionInfo, FavoriteItem } from '../../../src/api/home/records.ts';
import { ProcessItemType } from '../../../src/api/workorder/records.ts';
import type { FlowState, OrderData } from '../flow.ts';
import { type StoredProject, titleOf } from '../projects.ts';
import type { Document } from './documents.ts';
import { bind, newFile } from './files.ts';
import { valueOf } from './flows.ts';
import type { Notice } from './news.ts';
import type { Person } from './people.ts';
import { inHours, minutesAfter } from './times.ts';

export interface Favorite extends FavoriteItem {
  ownerID: number;
}

export const faceTable = 'Q7415AuthDataChangeLog';
/**
 * Read once when the module loads, with a path relative to the working directory. Started from
 * elsewhere, the import itself throws.
 */
const face = readFileSync('dev/shell/face.jpg');

/** The kinds of records that can be marked. */
export const favoriteTypes = [
  { Title: '工单', BindTable: 'TQWorkOrder' },
  { Title: '审批', BindTable: 'TQFlowProject' },
  { Title: '公告', BindTable: 'Q7415NoticeAnnouncement' },
  { Title: '合同', BindTable: 'TQContract' },
].map(type => ({ ...type, IconUrl: '', Url: '' }));

/** The newest versions: of the app, and of what it loads by itself. */
export const versions: Record<'app' | 'hot', AppVersionInfo> = {
  app: { Version: '3.2.1', Remark: '' },
  hot: {
    Version: '3.2.1.18',
    Remark:
      '<h3>本次更新</h3><ol><li>报修照片在弱网下会自动续传；</li><li>人脸认证可查看驳回原因；</li><li>工单列表滑动更流畅。</li></ol>',
  },
};

type Paper = [title: string, table: string, id: number, time: string];

/**
 * At most two projects get in, and only those of the 人事行政 catalogue that aren't new; the contract
 * is fixed.
 */
const papers = (projects: StoredProject[]): Paper[] => [
  ...projects
    .filter(({ plan, isNew }) => !isNew && plan.catalogue === '人事行政')
    .slice(0, 2)
    .map((project): Paper => [titleOf(project), 'TQFlowProject', project.ID, project.started]),
  ['远禾供应链租赁合同', 'TQContract', 620_001, inHours(-60)],
];

interface Firm {
  people: Person[];
  orders: OrderData[];
  states: Map<number, FlowState>;
  notices: Notice[];
  documents: Document[];
  projects: StoredProject[];
}

/** What belongs to the persons themselves. */
export function personal({ people: [first], orders, states, notices, documents, projects }: Firm) {
  // The kinds are gathered one after the other, so the sort is what mixes them, newest first. It
  // compares the times as text, which needs one common format for them all.
  const marked = [
    ...papers(projects),
    ...notices
      .slice(0, 2)
      .map(({ Title, ID, PublishTime }): Paper => [Title, 'Q7415NoticeAnnouncement', ID, PublishTime]),
    ...orders.slice(0, 22).map(({ ID, FlowStateID, InputTime }): Paper => {
      // Each order must have its state in the map, or the destructuring throws.
      const { plan, form } = states.get(FlowStateID)!;
      return [`${plan.name} ${valueOf(form, plan.subject)}`, 'TQWorkOrder', ID, InputTime];
    }),
  ].sort(([, , , one], [, , , other]) => other.localeCompare(one));
  const changes = documents.filter(({ type }) => type === ProcessItemType.rlbg);
  return {
    favorites: marked.map(([Title, BindTable, BindTableID, time], index): Favorite => {
      // A record is marked five minutes after its own time, so the favorites keep the order of the
      // sort.
      const InputTime = minutesAfter(time, 5);
      return { ID: 980_001 + index, Title, BindTable, BindTableID, InputTime, ownerID: first.ID };
    }),
    /** The photos that open the doors, by account. */
    facePhotos: new Map([[first.ID, face.toString('base64')]]),
    /** Those that people have asked for instead. */
    facePictures: changes.map(({ record }) =>
      bind(newFile('face.jpg', 'image/jpeg', face), [faceTable, record.ID]),
    ),
  };
}
