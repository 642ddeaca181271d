import type { ReactElement, ReactNode } from 'react';
import type { AttachImagePickerProps } from '@/components/attachments/AttachImagePicker';
import type { AttachUploaderProps } from '@/components/attachments/AttachUploader';
import type { RowAction } from '@/components/FormRow';
import type { Check } from '@/framework/validators';

/** What a field holds: each page knows it of its own fields. */
// biome-ignore lint/suspicious/noExplicitAny: a form is described as data, and no type follows from that.
export type FieldValue = any;

/** The class of tags that are loaded with `getTags`: they stand in the model's state under its name. */
export type TagClass = `${string}/${string}`;

/** An entry of a picker. What else it holds reaches `onChange`. */
export interface FieldOption {
  label: string;
  value: FieldValue;
  [more: string]: FieldValue;
}

/** What is said about most fields. */
export interface Field {
  title: string;
  required?: boolean;
  /** What the value must be, in place of the usual check; `required` then only marks the field. */
  checks?: readonly Check[];
  /** Messages in place of those of the `checks`, by error key. */
  errors?: Record<string, string>;
  /** How messages call the field, where its title says it otherwise. */
  name?: string;
}

/** Opens what the page offers to choose from. */
export interface ClickItemOptions<N extends string = string> extends Field {
  /** The value that is shown. */
  valueAttr?: N;
  value?: FieldValue;
  /** The entry of the model's state that a tap sets to true. */
  openAttr?: N;
  onClick?: () => void;
  placeholder?: string;
  action?: RowAction;
}

export interface ReadOnlyItemOptions<N extends string = string> {
  title: string;
  /** Only marks it. */
  required?: boolean;
  valueAttr?: N;
  value?: FieldValue;
  placeholder?: string;
  isGray?: boolean;
}

export interface InputOptions<N extends string = string> extends Field {
  attr?: N;
  value?: FieldValue;
  placeholder?: string;
  onChange?: (text: string) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  /** A mobile number: typed with the keypad, and checked as such when it is required. */
  isMobile?: boolean;
  /** Takes digits only, and no more than these. */
  digits?: number;
  /** A name that takes more than a line: what tells it from others may stand at its end. */
  isLong?: boolean;
  /** What the phone may fill in: "one-time-code". */
  autoComplete?: string;
  readonly?: boolean;
  isGray?: boolean;
  /** Stands in the place of the title: an icon. */
  label?: ReactNode;
  /** Stands at the right: a link, for one. */
  extra?: ReactNode;
}

/** Masked until the eye at its end is tapped. */
export interface PasswordOptions<N extends string = string> extends Field {
  attr: N;
  placeholder?: string;
  /** "current-password" for one that is there already. */
  autoComplete?: string;
  label?: ReactNode;
  /** Without the eye it stays masked. */
  hasEye?: boolean;
}

/** Draws its value by itself. */
export interface RowOptions<N extends string = string> extends Field {
  /** What is tested by the `checks`. */
  attr?: N;
  children: ReactNode;
  label?: ReactNode;
  extra?: ReactNode;
  className?: string;
}

/** A number, typed with the keypad and kept as text. What is no number is refused, also when it isn't required. */
export interface NumOptions<N extends string = string> extends Field {
  attr?: N;
  value?: FieldValue;
  placeholder?: string;
  onChange?: (text: string) => void;
  extra?: ReactNode;
}

export interface TextareaOptions<N extends string = string> extends Field {
  attr?: N;
  value?: FieldValue;
  placeholder?: string;
  /** How many characters it takes. More are refused, and never cut: nobody would notice. */
  count?: number;
  rows?: number;
  onChange?: (text: string) => void;
  readonly?: boolean;
  isGray?: boolean;
  /** Stands at the right end of the title. */
  extra?: ReactNode;
}

/** One of several options, whose value and label the form keeps. */
export interface SelectOptions<N extends string = string> extends Field {
  dataSource?: readonly FieldOption[];
  /** The entry of the model's state that holds the options: a tag class loaded with `getTags`, for one. */
  dataAttr?: N | TagClass;
  valueAttr?: N;
  labelAttr?: N;
  value?: FieldValue;
  label?: string;
  placeholder?: string;
  /** Stands over the options, in place of the field's title. */
  pickerTitle?: string;
  /** Receives the chosen option, or an empty record after "清空". Nothing is stored then. */
  onChange?: (option: Partial<FieldOption>) => void;
  readonly?: boolean;
  action?: RowAction;
}

export interface YesSelectOptions<N extends string = string> extends Field {
  valueAttr: N;
  placeholder?: string;
}

/** Any number of tags. The form keeps their values and their labels as two lists, in the order of choosing. */
export interface TagsOptions<N extends string = string>
  extends Field,
    Pick<SelectOptions<N>, 'dataSource' | 'dataAttr'> {
  valueAttr: N;
  labelAttr?: N;
}

export interface SwitchOptions<N extends string = string> extends Field {
  attr: N;
}

/** One record of a long list on the server. */
export interface SearchSelectOptions<N extends string = string> extends Field {
  /** The path of a paged list: "Customer/Index/GetSimple". */
  api: string;
  params?: Record<string, unknown>;
  /** The fields of a row that tell what it is called and which one it is; the latter is `ID` unless told otherwise. */
  rowLabel: string;
  rowValue?: string;
  /** Where the form keeps them. */
  labelAttr?: N;
  valueAttr?: N;
  /** What is shown, when the page keeps the choice itself. */
  label?: string;
  /** Receives the chosen row. Nothing is stored then. */
  onChange?: (row: FieldValue) => void;
}

/** A day, or a day and a time, kept as text. */
export interface DateOptions<N extends string = string> extends Field {
  attr?: N;
  value?: FieldValue;
  mode?: 'date' | 'datetime';
  /** How it is shown and kept; with seconds unless told otherwise. */
  pattern?: string;
  minDate?: Date | string;
  maxDate?: Date | string;
  /** Where the wheels stand as long as there is no value. */
  openAt?: Date;
  placeholder?: string;
  /** Stands over the wheels, in place of "选择日期". */
  pickerTitle?: string;
  /** Receives the date, or nothing after "清空". Nothing is stored then. */
  onOk?: (text?: string) => void;
  readonly?: boolean;
}

/** Documents, with the options of their `AttachUploader`. */
export interface AttachOptions extends AttachUploaderProps {
  title?: string;
  /** Only marks the field: a page that insists on a file checks it itself. */
  required?: boolean;
  rightText?: string;
}

/** Pictures, with the options of their `AttachImagePicker`. A page that gives `fileSuccess` checks them itself. */
export interface PictureOptions extends Field, AttachImagePickerProps {
  tip?: ReactNode;
}

/** A field in each row of a group. */
export interface GroupField {
  type?: 'input' | 'num' | 'textarea' | 'clickItem' | 'date' | 'select' | 'pic';
  label: string;
  attr?: string;
  valueAttr?: string;
  labelAttr?: string;
  dataSource?: readonly FieldOption[];
  openAttr?: string;
  onClick?: (index: number) => void;
  getTableData?: (row: FieldValue) => Omit<PictureOptions, 'title'>;
}

/** Rows that the user adds and removes, each with the same fields. */
export interface GroupOptions<N extends string = string> {
  title: string;
  subtitle: string;
  /** Where the form keeps the rows. */
  dataAttr: N;
  data?: FieldValue[];
  children: readonly GroupField[];
  /** Adds a row with defaults to the list. */
  add?: (rows: FieldValue[]) => void;
}

interface FieldKinds<N extends string> {
  input: InputOptions<N>;
  num: NumOptions<N>;
  textarea: TextareaOptions<N>;
  clickItem: ClickItemOptions<N>;
  readonly: ReadOnlyItemOptions<N>;
  select: SelectOptions<N>;
  yesSelect: YesSelectOptions<N>;
  tags: TagsOptions<N>;
  switch: SwitchOptions<N>;
  password: PasswordOptions<N>;
  row: RowOptions<N>;
  searchSelect: SearchSelectOptions<N>;
  date: DateOptions<N>;
  pic: PictureOptions;
  attach: AttachOptions;
  group: GroupOptions<N>;
}

/** A field described as data. Without a type it is a line of text. */
export type FormField<N extends string = string> =
  | { [K in keyof FieldKinds<N>]: { type: K } & FieldKinds<N>[K] }[keyof FieldKinds<N>]
  | ({ type?: undefined } & InputOptions<N>);

/**
 * What a form consists of, from top to bottom. A text begins a new card with that heading; an entry that is false is
 * left out. `N` are the names that the page's state has: `FormEntry<keyof GoodsAddState>`.
 */
export type FormEntry<N extends string = string> =
  FormField<N> | ReactElement | string | false | null | undefined;

/** Something that must be filled in before the form is sent. */
export interface FormCheckItem {
  /** The field's name in messages. */
  text: string;
  attr?: string;
  /** Tested in place of the form's value, unless it is empty. */
  value?: FieldValue;
  type?: 'mobile' | 'number';
  /** It may be empty. */
  isOptional?: boolean;
  /** What to say when it is missing. */
  tip?: string;
  /** What the value must be, in place of all that: a given `value` is tested then whatever it is. */
  checks?: readonly Check[];
  errors?: Record<string, string>;
  ignore?: boolean;
}
