/*
 * Turns a nested sample table into the flat list of library entries, each tied to its folder by
 * ParentID. The fourth column of a row decides what it becomes: further rows make a folder, pairs
 * of name and kilobytes make an entry with files. entriesOf walks down the folders and has
 * attachment build the files. Entry IDs come from one counter in the module, so a second call of
 * libraryEntries gives the same rows new IDs.
 */
import { FileFlag, type FileManageItem } from '../../../src/api/files/records.ts';
import { newFile, type StoredFile } from './files.ts';
import { groups } from './people.ts';
import { inDays } from './times.ts';

export interface LibraryEntry extends Omit<FileManageItem, 'Attachs'> {
  /** 1 stands for the top of the library. */
  ParentID: number;
  /** Whose folder it is; everybody may open the others. */
  group?: string;
  files: StoredFile[];
}

const types: Record<string, string> = {
  pdf: 'application/pdf',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  dwg: 'application/acad',
  mp4: 'video/mp4',
};

type Attachment = [name: string, kilobytes: number];
type Row = [name: string, inputer: string, daysAgo: number, content: Row[] | Attachment[], group?: string];

/**
 * An attachment has two elements and a row at least four, so the length of the first element tells
 * them apart. An empty list counts as a folder here, which is why entriesOf checks for content
 * first.
 */
const isFolder = (content: Row[] | Attachment[]): content is Row[] => (content[0]?.length ?? 3) > 2;

const drawings: Row[] = [
  ['A座/B座 100%施工图 #3', '吴海峰', 40, [['给排水系统图', '吴海峰', 40, [['给排水系统图.pdf', 3120]]]]],
  ['空调机房平面布置图', '吴海峰', 117, [['空调机房平面布置图.dwg', 8420]]],
  ...Array.from(
    { length: 38 },
    (_, index): Row => [
      `配电箱 AL-${String(index + 1).padStart(2, '0')} 系统图`,
      '陈志远',
      120 + index,
      [[`AL-${String(index + 1).padStart(2, '0')}.pdf`, 210 + index]],
    ],
  ),
];

const library: Row[] = [
  [
    '规章制度',
    '周敏',
    52,
    [
      ['员工手册', '林晓彤', 52, [['员工手册.docx', 640]]],
      ['考勤与排班管理办法', '林晓彤', 88, [['考勤与排班管理办法.docx', 96]]],
    ],
  ],
  [
    '应急预案',
    '周敏',
    70,
    [
      ['电梯困人应急处置', '马东升', 70, [['电梯困人应急处置.pdf', 410]]],
      ['消防演练录像', '马东升', 75, [['2026年消防演练.mp4', 48_200]]],
    ],
  ],
  ['设备说明书与竣工图纸', '吴海峰', 118, drawings],
  ['招商合同档案', '顾晨', 150, [['合同台账', '顾晨', 150, [['合同台账.xlsx', 88]]]], groups.manager],
  [
    '2026年度消防设施检测报告',
    '陈志远',
    5,
    [
      ['A座B座检测报告.pdf', 12_349],
      ['地下车库检测报告.pdf', 5_253],
      ['整改通知书.docx', 1_260],
    ],
  ],
  ['冬季防冻防滑检查要点', '陈志远', 14, [['冬季防冻防滑检查要点.docx', 86.5]]],
  [
    'B座货梯夜间停运检修通知及现场围挡方案',
    '林晓彤',
    15,
    [
      ['停运检修通知.docx', 40],
      ['现场围挡方案.pdf', 600],
    ],
  ],
  ['园区平面图', '吴海峰', 84, [['园区平面图.pdf', 5_120]]],
  ['值班电话', '周敏', 200, []],
];

let lastID = 150_000;

/**
 * The size from the table is set over whatever newFile gave: 86.5 kilobytes become 88576 bytes. An
 * extension that is missing from types leaves the type undefined.
 */
function attachment([name, kilobytes]: Attachment): StoredFile {
  const type = types[name.split('.').pop()!];
  return Object.assign(newFile(name, type, name), { FileSize: Math.round(kilobytes * 1024) });
}

const entriesOf = (rows: Row[], ParentID: number): LibraryEntry[] =>
  rows.flatMap(([Name, Inputer, daysAgo, content, group]) => {
    // The ID is drawn before the recursion because the children need it as their ParentID. On the
    // first call the first folder gets 150001, its two entries 150002 and 150003, and the next
    // folder 150004.
    const entry = { ID: ++lastID, ParentID, Name, Inputer, InputTime: inDays(-daysAgo), group };
    if (content.length > 0 && isFolder(content)) {
      const folder = { ...entry, FileFlag: FileFlag.PaperFile, files: [] };
      return [folder, ...entriesOf(content, entry.ID)];
    }
    const files = (content as Attachment[]).map(attachment);
    const FileSize = files.reduce((sum, file) => sum + file.FileSize, 0);
    // A row with empty content ends up here as well, with size 0 and no files.
    return [{ ...entry, FileFlag: FileFlag.Papers, FileSize, files }];
  });

/** What the firm keeps for everybody: folders in folders, and files with their attachments. */
export const libraryEntries = (): LibraryEntry[] => entriesOf(library, 1);
