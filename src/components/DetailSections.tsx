/*
 * Turns descriptions of sections into cards of read-only rows. A plain section brings its own
 * rows, and `Item` picks how each is drawn. A list section brings records and columns instead, and
 * `Records` draws a numbered panel per record with a row per column. The field `type` alone
 * decides between the two.
 */
import type { ReactNode } from 'react';
import { AttachFileList } from './attachments/AttachFileList';
import { AttachImagePicker } from './attachments/AttachImagePicker';
import { AttachUploader } from './attachments/AttachUploader';
import type { FileBinding } from './attachments/files';
import { ReadOnlyRow } from './FormRow';
import { Panel } from './Panel';
import './DetailSections.css';

/** One row; the first of pictures, files, `extra` and `value` that is there counts. */
export interface DetailItem {
  label: string;
  value?: ReactNode;
  /** Stands at the right end of the row: a link, for one. */
  extra?: ReactNode;
  picProps?: FileBinding;
  attachProps?: FileBinding;
}

/**
 * `type` has to stay undefined here: the rendering tests it for truth, and TypeScript narrows the
 * union by it before `data` is read.
 */
interface PlainSection {
  type?: undefined;
  title?: ReactNode;
  data: readonly DetailItem[];
}

/** One field of every record in a list. */
export interface DetailColumn {
  label: string;
  /**
   * The key looked up in each record. It is the React key of the row as well, so it must differ
   * between the columns of a section.
   */
  attr: string;
  /** Knows what its field holds. */
  render?(value: unknown): ReactNode;
}

interface ListSection {
  type: 'list';
  title?: ReactNode;
  /** Stands before the number of each record. */
  subTitle: string;
  dataSource?: readonly object[];
  children: readonly DetailColumn[];
}

export type DetailSection = PlainSection | ListSection;

/**
 * An item with both `extra` and `value` shows only `extra`. `readonly` stands after the spread
 * bindings, so a binding can't switch it off.
 */
function Item({ label, value, extra, picProps, attachProps }: DetailItem) {
  if (picProps) {
    return (
      <ReadOnlyRow label={label} className="flowstate-pic">
        <AttachImagePicker {...picProps} readonly />
      </ReadOnlyRow>
    );
  }
  if (attachProps) {
    return (
      <ReadOnlyRow label={label} className="flowstate-pic">
        <AttachUploader {...attachProps} readonly>
          <AttachFileList readonly canPreview />
        </AttachUploader>
      </ReadOnlyRow>
    );
  }
  // Only undefined falls through to `value`; an `extra` of null still counts as there and leaves
  // the row empty.
  if (extra === undefined) return <ReadOnlyRow label={label}>{value}</ReadOnlyRow>;
  return (
    <ReadOnlyRow label={label} className="detail-extra">
      <span className="pull-right mr10">{extra}</span>
    </ReadOnlyRow>
  );
}

/**
 * Records are keyed by position and counted from 1, so index 1 under the subtitle "A" is headed "A
 * 2". No records, or no `dataSource`, gives one row without a label instead of an empty card.
 */
const Records = ({ subTitle, dataSource = [], children }: ListSection) => (
  <>
    {dataSource.map((record, index) => (
      <Panel key={index} title={`${subTitle} ${index + 1}`}>
        {children.map(column => {
          const { label, attr } = column;
          // The cast checks nothing: without `render` the value goes to React as it is, and React
          // throws on a plain object or a Date. Such fields need a `render`.
          const value: unknown = (record as Record<string, unknown>)[attr];
          return (
            <ReadOnlyRow key={attr} label={`${label}：`}>
              {column.render ? column.render(value) : (value as ReactNode)}
            </ReadOnlyRow>
          );
        })}
      </Panel>
    ))}
    {dataSource.length === 0 && <ReadOnlyRow label="" />}
  </>
);

/** Titled cards of rows that can only be read. */
export const DetailSections = ({ sections = [] }: { sections?: readonly DetailSection[] }) =>
  sections.map((section, index) => (
    <section
      key={index}
      className={`card util-detail-list ${section.type ? 'accordion-list' : 'personlist'}`}
    >
      {section.title && <h2 className="title">{section.title}</h2>}
      {section.type ? (
        <Records {...section} />
      ) : (
        section.data.map((item, row) => <Item key={row} {...item} />)
      )}
    </section>
  ));
