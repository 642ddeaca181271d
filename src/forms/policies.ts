import { EventType } from '@/api/flowstate/records';
import { formScripts } from './formScripts';

/** How the two interfaces of the workflow server differ. */
interface ApiRules {
  /** The table that files are bound to. */
  fileTable: 'TQFlowState' | 'TQFlowProject';
  /** The category of a field's files: its region times its place among the fields of that region, or the region itself. */
  category: 'numbered' | 'region';
  /** What of another field a data source is asked with. */
  filter: 'HidValue' | 'Value';
  /** Fields that the flow has gained since a request was saved are added to it. */
  addsControls: boolean;
  /** Controls note where rows come from that are sent page by page. */
  notesPages: boolean;
  /** Where the kind of a date stands: in the arguments of a TIME trigger, or in the template. */
  dateKind: 'trigger' | 'dataType';
  time: 'hh:mm' | 'iso';
  userID: 'ID' | 'UserID';
  departments: 'first' | 'all';
  /** Several choices keep their IDs too. */
  checkboxIDs: boolean;
  /** CHANGE triggers show and hide fields. */
  conditions: boolean;
  /** Opinions are rich text, and pictures have fields and rules of their own. */
  isRich: boolean;
}

/** What differs between filling in a request and handling it. */
interface PageRules {
  /** The single fields that are shown: all visible ones, only those that can be changed, or those of the form's body. */
  items: 'visible' | 'editable' | 'body';
  /** How a day is stored. */
  day: 'yyyy-MM-dd' | 'yyyy/MM/dd';
  /** A field with a trigger of these events is filled by a tap, not by typing. */
  untypable: readonly EventType[];
  drawsNumbers: boolean;
  /** Who may add and delete rows: everybody, or whoever may change all columns, or some. */
  addsRows: 'always' | 'editableColumns' | 'someColumns';
  /** Whose permissions come first on the way to another node: that node's, or the route's. */
  governs: 'node' | 'route';
  /** The rules of the flow as it is now hold for saved requests, too. */
  renews: boolean;
  /** Opinions are those of whoever has the request now: they begin empty. */
  asksOpinions: boolean;
}

/** What only some pages do. */
interface Extras {
  /** The form is only tried out: everything may be changed, and nothing follows from it. */
  isTrial: boolean;
  /** A default may be a text of its own, and a hidden one stands without a shown one. */
  literals: boolean;
  /** A change also empties dependent fields that can't be filled here. */
  emptiesAll: boolean;
  /** Without a CLICK trigger, a tap runs those of LOAD. */
  tapsLoad: boolean;
  /** The named scripts that a choice may run. */
  scripts: typeof formScripts;
  /** Flows may show their fields as questions. */
  asksQuestions: boolean;
  /** Titles of the template that have nothing below them are there for those who read the request. */
  showsTitles: boolean;
  /** The texts of the template are for whoever makes the request. */
  hidesTexts: boolean;
  /** Opinions are there for those who may write them. */
  hidesReadOpinions: boolean;
  /** In a group, fields that can't be changed are checked all the same. */
  checksGroups: boolean;
  /** Only fields of these regions are checked, unless the page asks for exactly one opinion. */
  regions: readonly number[];
  /** The left button under several choices: "全选" or, without it, "重置". */
  choosesAll: boolean;
  /** Lists of this action can be searched. */
  search: string;
  /** Lists are asked for with the park that the device has stored. */
  namesPark: boolean;
  /** "SelectControl" inputs are pickers. */
  selectInputs: boolean;
  /** Fields that only show what they have, and do so in their own way: labels, for plates the codes. */
  ownRows: readonly string[];
  /** Numbers are kept in their shortest form: 007 is 7. */
  shortensNumbers: boolean;
  /** Documents that can only be read say who has brought them, and when. */
  tellsUploaders: boolean;
  /** Codes of fields that are never typed into. */
  untyped: readonly string[];
  /** What only its list fills shows the first option, which is not its value: always, or for whoever may change it. */
  showsFirstOption: 'always' | 'editable';
  /** Labels of fields that show 0 while they are empty. */
  zeros: readonly string[];
  /** Rows of a paged source are picked on a page of their own. */
  pagedPicker: boolean;
}

/** How a page treats forms. */
export type FormPolicy = ApiRules & PageRules & Partial<Extras>;

const stateApi: ApiRules = {
  fileTable: 'TQFlowState',
  category: 'numbered',
  filter: 'HidValue',
  addsControls: true,
  notesPages: false,
  dateKind: 'trigger',
  time: 'hh:mm',
  userID: 'ID',
  departments: 'first',
  checkboxIDs: true,
  conditions: true,
  isRich: true,
};

const projectApi: ApiRules = {
  fileTable: 'TQFlowProject',
  category: 'region',
  filter: 'Value',
  addsControls: false,
  notesPages: true,
  dateKind: 'dataType',
  time: 'iso',
  userID: 'UserID',
  departments: 'all',
  checkboxIDs: false,
  conditions: false,
  isRich: false,
};

const fill: PageRules = {
  items: 'editable',
  day: 'yyyy-MM-dd',
  untypable: [EventType.CLICK, EventType.LOAD],
  drawsNumbers: true,
  addsRows: 'always',
  governs: 'node',
  renews: true,
  asksOpinions: false,
};

const detail: PageRules = {
  items: 'body',
  day: 'yyyy/MM/dd',
  untypable: [EventType.CLICK],
  drawsNumbers: false,
  addsRows: 'editableColumns',
  governs: 'route',
  renews: false,
  asksOpinions: true,
};

export const stateFill: FormPolicy = {
  ...stateApi,
  ...fill,
  items: 'visible',
  literals: true,
  emptiesAll: true,
  tapsLoad: true,
  scripts: formScripts,
  asksQuestions: true,
  hidesReadOpinions: true,
  checksGroups: true,
  choosesAll: true,
  namesPark: true,
  shortensNumbers: true,
};

export const stateDetail: FormPolicy = {
  ...stateApi,
  ...detail,
  tapsLoad: true,
  hidesTexts: true,
  regions: [0, 6, 8, 20],
  search: 'GetStateTag',
  selectInputs: true,
  ownRows: [
    '模板地址',
    '维修项目',
    '88befafa-f2a0-4f3e-84fc-d7be0db549c6',
    '78cfa7e0-9546-4960-8dec-e00a0760c919',
  ],
  showsFirstOption: 'editable',
};

export const packageFill: FormPolicy = {
  ...projectApi,
  ...fill,
  showsFirstOption: 'always',
  zeros: ['可用年假(天)', '可用调休'],
  pagedPicker: true,
};

export const projectFill: FormPolicy = { ...packageFill, untyped: ['tztgljh'] };

export const projectDetail: FormPolicy = {
  ...projectApi,
  ...detail,
  governs: 'node',
  regions: [0, 6],
  search: 'GetProjectTag',
  showsTitles: true,
  tellsUploaders: true,
  showsFirstOption: 'editable',
  pagedPicker: true,
};

/** A request that is back with its maker: he sees of his leave what he saw as he made it. */
export const projectReturned: FormPolicy = {
  ...projectDetail,
  showsFirstOption: 'always',
  zeros: packageFill.zeros,
};

/** Where he began he also adds and deletes rows as he did, but for those that only others fill in. */
export const projectRestarted: FormPolicy = { ...projectReturned, addsRows: 'someColumns' };

export const preview: FormPolicy = {
  ...projectApi,
  ...fill,
  items: 'visible',
  time: 'hh:mm',
  untypable: [],
  drawsNumbers: false,
  isTrial: true,
};
