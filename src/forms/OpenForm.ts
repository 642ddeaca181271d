import type { PickedUser } from '@/api/contacts/records';
import {
  ActionType,
  type ControlPermission,
  DataType,
  EventType,
  type FlowForm,
  type FlowVariable,
  type FormControl,
  type SerialNumberItem,
  type TriggerEvent,
  type WorkflowRecord,
} from '@/api/flowstate/records';
import { codesIn } from './conditions';
import { dataTypeOf, holdsFiles } from './lookups';
import type { FormPolicy } from './policies';
import type { TemplateItem } from './template';

/** New values for the fields of one control. */
export type Patch = { code: string } & Partial<FormControl>;

/** A sub-table: its columns, and the keys of its rows in their order. */
export interface FormTable {
  code: string;
  columns: readonly TemplateItem[];
  rows: string[];
}

/** Where a cell of a sub-table stands. */
export interface Cell {
  table: FormTable;
  column: string;
  row: string;
}

interface Parts {
  items: readonly TemplateItem[];
  tables: readonly FormTable[];
  variables: FlowVariable[];
  /** The permissions that decide on what is shown, when they are not those of the form itself. */
  permissions?: readonly ControlPermission[];
  /** The controls of the flow as it is now. */
  defined: readonly FormControl[];
  isNew: boolean;
  isReadOnly: boolean;
}

export const cellCode = (table: string, column: string, row: string): string => `${table}_${column}_${row}`;

const byCode = <T extends { ControlCode: string }>(list: readonly T[]) =>
  // The first of a code counts.
  new Map([...list].reverse().map(entry => [entry.ControlCode, entry]));

/** A serial number with another event is typed. */
const drawing = [EventType.CLICK, EventType.LOAD];
const hasNumber = ({ Value, TriggerEvent: triggers }: FormControl): boolean =>
  !!Value &&
  !!triggers?.some(({ ActionType: type, EventType: on }) => type === ActionType.NUM && drawing.includes(on));

let opened = 0;

/**
 * A request's form while it is open. Its controls are those of the record, changed in place, so that all that the
 * server has sent with them goes back. Components that show a control subscribe to its `version`.
 */
export class OpenForm {
  /** Tells one opened form from another, also of the same request. */
  readonly key = ++opened;
  readonly items: readonly TemplateItem[];
  readonly tables: readonly FormTable[];
  readonly variables: FlowVariable[];
  /** It has just been created; a saved one is shown as it was saved. */
  readonly isNew: boolean;
  readonly isReadOnly: boolean;
  /** No field in its body can be changed; opinions and signatures may be given elsewhere. */
  readonly isOnlyRead: boolean;
  /** It asks for what is wanted on the way to another node. */
  readonly isForRoute: boolean;
  /** The controls without the cells of sub-tables. */
  readonly patterns: readonly FormControl[];
  /** The serial numbers drawn for its controls. */
  numbers: SerialNumberItem[] = [];
  /** The controls whose serial numbers it came with: nobody types over those. */
  readonly numbered: ReadonlySet<string>;
  /** By control, the IDs of the files on show, as far as its field has reported them. */
  readonly fileIDs = new Map<string, number[]>();
  /** Who has been picked here for a control, which keeps only his names and an ID. */
  readonly pickedUsers = new Map<string, readonly PickedUser[]>();
  /** The files that have been taken out of their fields, or have gone with their rows, each with its field. */
  readonly removedIDs = new Map<number, string>();
  /** Those that no field releases by itself. */
  readonly releasedIDs: number[] = [];
  /** Grows when rows are added or removed. */
  shape = 0;

  /** The items of the template that have controls, and those of them that stand in no group. */
  private readonly places: ReadonlyMap<string, TemplateItem>;
  private readonly singles: ReadonlySet<string>;

  private readonly controls: Map<string, FormControl>;
  private readonly permissions: Map<string, ControlPermission>;
  private readonly cells = new Map<string, Cell | undefined>();
  /** By column: several sub-tables may have the same one. */
  private readonly tablesWith = new Map<string, Set<FormTable>>();
  /** The CHANGE triggers that decide whether a control is shown. */
  private readonly switches = new Map<string, TriggerEvent[]>();
  /** The controls whose look depends on a control. */
  private readonly followers = new Map<string, string[]>();
  private readonly versions = new Map<string, number>();
  private readonly listeners = new Set<() => void>();
  private faults: ReadonlyMap<string, string> = new Map();
  private holding = 0;
  private isChanged = false;

  constructor(
    readonly record: WorkflowRecord,
    readonly policy: FormPolicy,
    parts: Parts,
  ) {
    ({
      items: this.items,
      tables: this.tables,
      variables: this.variables,
      isNew: this.isNew,
      isReadOnly: this.isReadOnly,
    } = parts);
    this.places = new Map(
      this.items.flatMap(item => [item, ...item.children]).map(item => [item.code, item]),
    );
    this.singles = new Set(this.items.filter(({ children }) => !children.length).map(({ code }) => code));
    this.isForRoute = !!parts.permissions;
    this.controls = byCode(this.form.Controls);
    this.permissions = byCode(parts.permissions ?? this.form.Permissions);
    for (const table of this.tables)
      for (const { code } of table.columns)
        this.tablesWith.set(code, (this.tablesWith.get(code) ?? new Set()).add(table));
    this.patterns = this.form.Controls.filter(({ ControlCode }) => !this.cell(ControlCode));
    this.numbered = new Set(this.form.Controls.filter(hasNumber).map(({ ControlCode }) => ControlCode));
    this.isOnlyRead =
      this.isReadOnly ||
      (policy.items === 'body' &&
        !this.isForRoute &&
        !this.patterns.some(control => this.isOpenInBody(control)));
    if (policy.conditions) this.readSwitches(parts.defined);
    for (const { ControlCode, ShowID } of this.patterns) if (ShowID) this.follow(ShowID, ControlCode);
  }

  private isOpenInBody(control: FormControl): boolean {
    const { IsVisible, IsEditable } = this.permission(control.ControlCode) ?? {};
    const isInBody =
      dataTypeOf(control) === DataType.File || [0, 6].includes(Number(control.StorageRegion ?? 0));
    return !!IsVisible && !!IsEditable && isInBody;
  }

  get form(): FlowForm {
    return this.record.Flow.Form;
  }

  private readSwitches(defined: readonly FormControl[]): void {
    const triggers = defined.flatMap(({ TriggerEvent }) => TriggerEvent ?? []);
    for (const trigger of triggers) {
      if (trigger.EventType !== EventType.CHANGE) continue;
      for (const { ControlCode } of (trigger.Condition && trigger.DisplayField) || []) {
        this.switches.set(ControlCode, [...(this.switches.get(ControlCode) ?? []), trigger]);
        for (const code of codesIn(trigger.Condition!)) this.follow(code, ControlCode);
      }
    }
  }

  private follow(leader: string, follower: string): void {
    this.followers.set(leader, [...(this.followers.get(leader) ?? []), follower]);
  }

  control(code: string): FormControl | undefined {
    return this.controls.get(code);
  }

  /** A cell is what its column is. */
  permission(code: string): ControlPermission | undefined {
    if (this.policy.isTrial) return { ControlCode: code, IsEditable: true, IsVisible: true };
    return this.permissions.get(this.columnOf(code));
  }

  /** The kind of field that the template makes of a control. */
  typeOf(code: string): string | undefined {
    return this.places.get(this.columnOf(code))?.type;
  }

  /** It is a field by itself, in no group and no sub-table. */
  isSingle(code: string): boolean {
    return this.singles.has(code);
  }

  /** The conditions that must all hold for a control to be shown. */
  switchesOf(code: string): readonly TriggerEvent[] {
    return this.switches.get(this.columnOf(code)) ?? [];
  }

  /** The template alone knows the cells: other codes have parts, too. */
  cell(code: string): Cell | undefined {
    if (!this.cells.has(code)) this.cells.set(code, this.findCell(code));
    return this.cells.get(code);
  }

  private findCell(code: string): Cell | undefined {
    const [, start, row] = /^(.+)_([A-Za-z]{4})$/.exec(code) ?? [];
    for (const table of start ? this.tables : []) {
      const column = start.slice(table.code.length + 1);
      if (start === `${table.code}_${column}` && this.tablesWith.get(column)?.has(table)) {
        return { table, column, row };
      }
    }
    return undefined;
  }

  /** For a cell, its column: the control that is its pattern, and never shown. Other controls stand for themselves. */
  columnOf(code: string): string {
    return this.cell(code)?.column ?? code;
  }

  isColumn(code: string): boolean {
    return this.tablesWith.has(code);
  }

  /** The control that another one names: a column is the cell in the same row. */
  linked(code: string, name: string): string {
    const cell = this.cell(code);
    if (!cell || !this.tablesWith.get(name)?.has(cell.table)) return name;
    return cellCode(cell.table.code, name, cell.row);
  }

  /** The cells of a column, or the control itself. */
  cellsOf(column: string): string[] {
    const tables = this.tablesWith.get(column);
    if (!tables) return [column];
    return [...tables].flatMap(({ code, rows }) => rows.map(row => cellCode(code, column, row)));
  }

  // ---- Changes ----

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  /** Grows when a control, its look or the rows of a sub-table change. */
  version(code: string): number {
    return this.versions.get(code) ?? 0;
  }

  touch(code: string): void {
    this.versions.set(code, this.version(code) + 1);
    this.isChanged = true;
    this.tell();
  }

  /** Tells the listeners once of several changes. */
  together<R>(change: () => R): R {
    this.holding++;
    try {
      return change();
    } finally {
      this.holding--;
      this.tell();
    }
  }

  private tell(): void {
    if (this.holding || !this.isChanged) return;
    this.isChanged = false;
    for (const listener of [...this.listeners]) listener();
  }

  /** Answers whether the control has become another. */
  write({ code, ...fields }: Patch): boolean {
    const control = this.controls.get(code);
    if (!control || Object.entries(fields).every(([name, value]) => control[name] === value)) return false;
    Object.assign(control, fields);
    this.together(() => {
      if (this.faults.has(code))
        this.faults = new Map([...this.faults].filter(([failed]) => failed !== code));
      this.touch(code);
      for (const follower of this.followers.get(this.columnOf(code)) ?? []) {
        const own = this.linked(code, follower);
        for (const each of own === follower ? this.cellsOf(follower) : [own]) this.touch(each);
      }
    });
    return true;
  }

  /** The files that a control has on show; before their list has arrived, or while it is hidden, as they were saved. */
  filesOf(code: string): readonly number[] {
    const control = this.controls.get(code);
    const saved = control && holdsFiles(control) ? String(control.Value ?? '') : '';
    return this.fileIDs.get(code) ?? saved.split(',').filter(Boolean).map(Number);
  }

  /** Why a control has failed the last check. */
  faultOf(code: string): string | undefined {
    return this.faults.get(code);
  }

  setFaults(faults: ReadonlyMap<string, string>): void {
    const codes = new Set([...this.faults.keys(), ...faults.keys()]);
    this.faults = faults;
    this.together(() => codes.forEach(code => void this.touch(code)));
  }

  // ---- Rows ----

  addRow(table: FormTable, row: string, cells: readonly FormControl[]): void {
    table.rows.push(row);
    for (const cell of cells) this.controls.set(cell.ControlCode, cell);
    this.form.Controls.push(...cells);
    this.reshape(table);
  }

  removeRow(table: FormTable, row: string): void {
    const codes = new Set(table.columns.map(({ code }) => cellCode(table.code, code, row)));
    table.rows.splice(table.rows.indexOf(row), 1);
    for (const code of codes) {
      for (const id of this.filesOf(code)) if (id) this.removedIDs.set(id, code);
      this.controls.delete(code);
    }
    // Fields that go with the row save nothing any more, not even what was taken out of them before.
    for (const [id, code] of this.removedIDs) if (codes.has(code)) this.releasedIDs.push(id);
    this.form.Controls = this.form.Controls.filter(({ ControlCode }) => !codes.has(ControlCode));
    this.reshape(table);
  }

  private reshape(table: FormTable): void {
    this.shape++;
    this.touch(table.code);
  }
}
