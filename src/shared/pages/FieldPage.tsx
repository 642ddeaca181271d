/*
 * Turns descriptions of form fields into rows, blocks and pickers, and stores what the user
 * enters. `renderFields` sorts the entries into cards and sends each description through
 * `renderField` to the method for its type; elements that the page made itself go in unchanged.
 * Values are read by `valueAt`, often through `held`, and written by `inputPostData`, so those two
 * alone decide between `postData` and the model. A field with a handler of its own leaves the
 * storing to that handler. Reading through `held` also notes, during the render, what a field has
 * contained.
 */
import { Input, TextArea } from 'antd-mobile';
import { Fragment, isValidElement, type ReactElement, type ReactNode } from 'react';
import { AttachFileList } from '@/components/attachments/AttachFileList';
import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import { AttachUploadButton } from '@/components/attachments/AttachUploadButton';
import { AttachUploader } from '@/components/attachments/AttachUploader';
import { DatePicker } from '@/components/DatePicker';
import { FormBlock, FormRow, ReadOnlyRow, requiredMark } from '@/components/FormRow';
import { PasswordInput } from '@/components/PasswordInput';
import { Picker } from '@/components/Picker';
import { SwitchRow } from '@/components/SwitchRow';
import { TagChoice } from '@/components/TagChoice';
import { TextCount } from '@/components/TextCount';
import { type DateValue, formatDate, formatDateTime, parseDate } from '@/framework/utils/dates';
import { digitsOf, plainNumber } from '@/framework/utils/numbers';
import { yesNoText } from '@/framework/utils/texts';
import { SearchSelectRow } from '../pickers/SearchSelectRow';
import { FieldParts, fileFieldKey } from './FieldParts';
import { isBlank } from './formChecks';
import type {
  AttachOptions,
  ClickItemOptions,
  DateOptions,
  FieldOption,
  FieldValue,
  FormEntry,
  FormField,
  GroupOptions,
  InputOptions,
  NumOptions,
  PasswordOptions,
  PictureOptions,
  ReadOnlyItemOptions,
  RowOptions,
  SearchSelectOptions,
  SelectOptions,
  SwitchOptions,
  TagsOptions,
  TextareaOptions,
  YesSelectOptions,
} from './formFields';
import { ModelPage } from './ModelPage';
import { RowGroup } from './RowGroup';

/**
 * These types end the current card and become parts of their own; the others are rows on a shared
 * card.
 */
const blocks = new Set<FormField['type']>(['textarea', 'tags', 'pic', 'attach', 'group']);
/**
 * The blocks that `isCompact` lets back onto the shared card. Pictures, attachments and groups
 * stay apart even then.
 */
const compact = new Set<FormField['type']>(['textarea', 'tags']);

/** What a form holds, by the names of its fields. Each page knows what they are. */
export type FormValues = Record<string, FieldValue>;

/**
 * A page with fields. Their values live in `postData`, for as long as the page does, or with `inModel` in the model
 * under the same names: there its effects fill them in, too.
 */
export class FieldPage<S extends object = Record<string, unknown>, P = {}, O = {}> extends ModelPage<
  S,
  P,
  O
> {
  /**
   * Changed in place by `inputPostData`, which therefore has to call `refresh` afterwards. A
   * direct write doesn't do that.
   */
  postData: FormValues = {};
  /**
   * Looked up at each read and write. Switching it while a form is in use would leave what was
   * entered so far in the other place.
   */
  inModel = false;
  /** Tags and long texts stand on the card of the fields around them, in place of one of their own. */
  protected isCompact = false;
  /**
   * Real booleans: a chosen "否" stores `false`, which is an answer and not a missing value.
   */
  yesData = [
    { label: '是', value: true },
    { label: '否', value: false },
  ];
  reqComp: ReactNode = requiredMark;
  /** Whether a required picture field holds a picture, by its title. */
  fileOjb: Record<string, boolean> = {};
  /** The names of all fields that have held something since the page opened: see `FormPage.sayEmptied`. */
  protected readonly filled = new Set<string>();
  /** What the fields held when all was there that the page can't do without. */
  protected readonly loaded = new Map<string, FieldValue>();

  /**
   * Merges: names that `data` leaves out keep their values, while in `postData` a name given with
   * `undefined` loses its value. Clearing a date or a choice relies on that.
   */
  inputPostData(data: object): void {
    if (this.inModel) {
      this.inputAt({ ...data });
      return;
    }
    Object.assign(this.postData, data);
    this.refresh();
  }

  /** What the form holds under a name. */
  valueAt = (attr: string): FieldValue => (this.inModel ? this.stateAt(attr) : this.postData[attr]);

  /** Why a field has failed, by its title or the names of its values. */
  protected faultAt(_title: string, ..._attrs: (string | undefined)[]): string | undefined {
    // No field fails here; a subclass with checks can override this. Pictures and attachments pass
    // nothing but their title, as their files have no name in the form.
    return undefined;
  }

  /** Puts fields that follow each other on one card; those that need the whole width have a card of their own. */
  renderFields(entries: readonly FormEntry[]): ReactNode {
    // Example: input, num, "B", input, pic, input. The first two rows form card -1. "B" closes it
    // and opens card 2, which takes the row at 3. The picture at 4 closes card 2, becomes a part
    // itself and opens card 4, which takes the last row. The parts are then card -1, card 2, the
    // picture and card 4.
    const parts: ReactElement[] = [];
    let card: { key: number; title?: string; rows: ReactNode[] } = { key: -1, rows: [] };
    const closeCard = (key: number, title?: string) => {
      // A card with neither title nor rows is dropped, as happens between two blocks that follow
      // each other. A title alone is enough to keep it.
      if (card.title || card.rows.length) {
        parts.push(
          <section key={card.key} className="adm-list">
            {card.title && <h2 className="adm-list-header">{card.title}</h2>}
            {card.rows}
          </section>,
        );
      }
      // Opens the next card even if the last one was dropped. Its key is the place of the entry
      // that ended the one before.
      card = { key, title, rows: [] };
    };
    entries.forEach((entry, index) => {
      // A page can switch a field off by putting a falsy entry in its place. The entry still
      // counts in `index`, so the keys of the fields after it stay the same.
      if (!entry) return;
      if (typeof entry === 'string') {
        closeCard(index, entry);
        return;
      }
      const isElement = isValidElement(entry);
      // The prefix keeps these keys apart from those of the cards, which are bare numbers: a block
      // at 4 also opens card 4.
      const key = `field ${(isElement && entry.key) || index}`;
      const field = isElement ? entry : this.renderField(entry);
      // Elements from the page never join a card, as they may bring one of their own.
      if (!isElement && (!blocks.has(entry.type) || (this.isCompact && compact.has(entry.type)))) {
        card.rows.push(<Fragment key={key}>{field}</Fragment>);
        return;
      }
      // Must come before the push below, or the block would stand above the rows that precede it.
      closeCard(index);
      // The `div` has a key made from the entry alone, without its place in the list.
      parts.push(
        isElement || entry.type === 'textarea' ? (
          <Fragment key={key}>{field}</Fragment>
        ) : (
          <div key={fileFieldKey(entry)}>{field}</div>
        ),
      );
    });
    // The last card is still open here and would be lost without this. The key is that of a
    // successor that is never shown.
    closeCard(-1);
    return <FieldParts parts={parts} />;
  }

  /**
   * An entry whose type isn't listed becomes a text input. As the methods are called on `this`, a
   * page can override one of them and change that kind of field throughout its form.
   */
  renderField(field: FormField): ReactNode {
    switch (field.type) {
      case 'num':
        return this.renderNum(field);
      case 'textarea':
        return this.renderTextarea(field);
      case 'clickItem':
        return this.renderClickItem(field);
      case 'readonly':
        return this.renderReadOnlyItem(field);
      case 'select':
        return this.renderSelect(field);
      case 'yesSelect':
        return this.renderYesSelect(field);
      case 'tags':
        return this.renderTags(field);
      case 'switch':
        return this.renderSwitch(field);
      case 'password':
        return this.renderPassword(field);
      case 'row':
        return this.renderRow(field);
      case 'searchSelect':
        return this.renderSearchSelect(field);
      case 'date':
        return this.renderDate(field);
      case 'pic':
        return this.renderPiceture(field);
      case 'attach':
        return this.renderAttach(field);
      case 'group':
        return this.renderMutiList(field);
      default:
        return this.renderInput(field);
    }
  }

  /**
   * Makes 0 into "0", which is truthy, so that it is shown in place of the placeholder. Anything
   * but a number passes unchanged.
   */
  getStringValue(value: unknown): FieldValue {
    return typeof value === 'number' ? String(value) : value;
  }

  /**
   * Any falsy label gives way to the placeholder, so a number that may be 0 must become a text
   * first.
   */
  getSelectLabel(label: ReactNode, placeholder: string): ReactNode {
    return label || <span className="ellipsis gray5 placeholder">{placeholder}</span>;
  }

  /** A given value counts unless it is empty; then the form's own does, if the field has one. */
  private held(value: unknown, attr?: string): FieldValue {
    // With an `attr`, a given 0, `false` or "" counts as empty and the form's value is used.
    // Without one, the given value is returned whatever it is. Neither a given value that counts
    // nor a field without `attr` is noted below.
    if (value || !attr) return value;
    const own = this.valueAt(attr);
    // Names are added and not taken out again here, so a field that the user has emptied can still
    // be told from one that was never filled.
    if (!isBlank(own)) this.filled.add(attr);
    // Keeps the first value read once `hasLoaded` is true. Asking with `has` matters: a field that
    // was empty then is held as `undefined`, and what is typed later doesn't replace that.
    if (this.hasLoaded && !this.loaded.has(attr)) this.loaded.set(attr, own);
    return own;
  }

  /**
   * For inputs, which need a text: null and undefined become "", while a 0 from the form becomes
   * "0".
   */
  private heldText(value: unknown, attr?: string): string {
    return String(this.held(value, attr) ?? '');
  }

  /**
   * A page's `onChange` takes the place of storing, so it must store the value itself if the form
   * is to show it. With neither `onChange` nor `attr`, what is entered goes nowhere.
   */
  private writer<T = string>(attr?: string, onChange?: (value: T) => void): (value: T) => void {
    return onChange ?? (value => attr && this.inputPostData({ [attr]: value }));
  }

  renderClickItem(options: ClickItemOptions): ReactNode {
    const { title, required, valueAttr, value, openAttr, onClick, action } = options;
    const { placeholder = `请选择${title}` } = options;
    // `openAttr` is a flag of the page and no value of the form. It goes through `inputAt` even
    // when the values live in `postData`.
    const open = onClick ?? (() => openAttr && this.inputAt({ [openAttr]: true }));
    const text = this.getStringValue(this.held(value, valueAttr));
    return (
      <FormRow
        className="util-click-item"
        {...{ title, required, action }}
        fault={this.faultAt(title, valueAttr)}
        onClick={() => open()}
      >
        {this.getSelectLabel(text, placeholder)}
      </FormRow>
    );
  }

  renderReadOnlyItem(options: ReadOnlyItemOptions): ReactNode {
    const { title, required, valueAttr, value, placeholder, isGray } = options;
    // Converted twice for a reason: the inner call turns a given 0 into "0" before `held` could
    // take it for empty, the outer one does the same for a number from the form.
    const text = this.getStringValue(this.held(this.getStringValue(value), valueAttr));
    return (
      <ReadOnlyRow
        label={
          <>
            {title}
            {required && requiredMark}
          </>
        }
        className={isGray ? 'gray-item' : ''}
      >
        {text || <span className="gray1 placeholder">{placeholder}</span>}
      </ReadOnlyRow>
    );
  }

  renderInput(options: InputOptions): ReactNode {
    const { title, required, attr, value, placeholder = `请输入${title}`, extra } = options;
    const { onChange, onFocus, onBlur, isMobile, readonly, isGray, label = title, autoComplete } = options;
    // A mobile number has 11 digits unless the page sets another limit. With `digits` 6, typing
    // "12345678" stores "123456".
    const { isLong, digits = isMobile ? 11 : undefined } = options;
    // What can't be edited gets neither the required mark nor a fault.
    if (readonly) return this.renderReadOnlyItem({ title, valueAttr: attr, value, placeholder, isGray });
    const write = this.writer(attr, onChange);
    const text = this.heldText(value, attr);
    return (
      <FormRow title={label} {...{ required, extra }} fault={this.faultAt(title, attr)}>
        {isLong ? (
          <TextArea
            rows={1}
            autoSize
            value={text}
            onChange={typed => write(typed.replace(/\n/g, ''))}
            {...{ placeholder, onFocus, onBlur }}
          />
        ) : (
          <Input
            clearable={!extra}
            inputMode={isMobile ? 'tel' : digits ? 'numeric' : undefined}
            value={text}
            onChange={digits ? typed => write(digitsOf(typed).slice(0, digits)) : write}
            {...{ placeholder, autoComplete, onFocus, onBlur }}
          />
        )}
      </FormRow>
    );
  }

  renderPassword(options: PasswordOptions): ReactNode {
    const {
      title,
      required,
      attr,
      placeholder = `请输入${title}`,
      label = title,
      autoComplete,
      hasEye,
    } = options;
    return (
      <FormRow title={label} required={required} fault={this.faultAt(title, attr)}>
        <PasswordInput
          value={this.heldText(undefined, attr)}
          onChange={this.writer(attr)}
          {...{ placeholder, autoComplete, hasEye }}
        />
      </FormRow>
    );
  }

  /**
   * The page supplies the control and stores its value. `attr` serves here just to find the fault.
   */
  renderRow({ title, required, attr, label = title, children, extra, className }: RowOptions): ReactNode {
    return (
      <FormRow title={label} {...{ required, extra, className }} fault={this.faultAt(title, attr)}>
        {children}
      </FormRow>
    );
  }

  /**
   * Unlike in `held`, a given 0 or "" counts here, because `??` passes over nothing but null and
   * undefined. The form is read only when no value is given.
   */
  renderNum(options: NumOptions): ReactNode {
    const { title, required, attr, value, placeholder = `请输入${title}`, onChange, extra } = options;
    const write = this.writer(attr, onChange);
    return (
      <FormRow {...{ title, required, extra }} fault={this.faultAt(title, attr)}>
        <Input
          inputMode="decimal"
          value={String(value ?? this.heldText(undefined, attr))}
          onChange={text => write(plainNumber(text))}
          placeholder={placeholder}
        />
      </FormRow>
    );
  }

  /**
   * `count` shows how much has been typed against the limit; it doesn't cut the text.
   */
  renderTextarea(options: TextareaOptions): ReactNode {
    const { title, required, attr, value, count, rows = 3, onChange, readonly, isGray, extra } = options;
    const { placeholder = `请输入${title}` } = options;
    const text = this.heldText(value, attr);
    if (readonly) {
      return (
        <FormBlock title={title} extra={extra} className={isGray ? 'gray-item' : ''}>
          <p className="flowstate-readonly-item-value value">{text}</p>
        </FormBlock>
      );
    }
    return (
      <FormBlock {...{ title, required, extra }} fault={this.faultAt(title, attr)}>
        <TextArea
          value={text}
          onChange={this.writer(attr, onChange)}
          placeholder={placeholder}
          rows={rows}
          autoSize={{ minRows: rows }}
          showCount={count ? length => <TextCount length={length} most={count} /> : false}
        />
      </FormBlock>
    );
  }

  /**
   * A given `dataSource` wins even when it is empty. Lists named by `dataAttr` are read from the
   * state also when the form's values live in `postData`. Until such a list is there, the result
   * is empty.
   */
  private optionsOf(dataSource?: readonly FieldOption[], dataAttr?: string): readonly FieldOption[] {
    const held = dataAttr ? this.stateAt(dataAttr) : undefined;
    return dataSource ?? (held as FieldOption[] | undefined) ?? [];
  }

  renderSelect(options: SelectOptions): ReactNode {
    const { title, required, dataSource, dataAttr, valueAttr, labelAttr, onChange, readonly } = options;
    const { placeholder = `请选择${title}`, pickerTitle = title, action } = options;
    const entries = this.optionsOf(dataSource, dataAttr);
    const value = this.held(options.value, valueAttr);
    // The given label comes first, then the one stored in the form, then that of the matching
    // option. A stored label can thus be shown before the options have loaded. The match is
    // strict: a value of "1" doesn't find the option 1.
    const label =
      this.held(options.label, labelAttr) || entries.find(option => option.value === value)?.label;
    if (readonly) return this.renderReadOnlyItem({ title, value: label });
    // Writes value and label together so that they can't drift apart. Clearing passes `{}`, which
    // sets both to `undefined`; a page's own `onChange` receives the same `{}` and must cope with
    // it.
    const store = ({ value, label }: Partial<FieldOption>) =>
      this.inputPostData({
        ...(valueAttr && { [valueAttr]: value }),
        ...(labelAttr && { [labelAttr]: label }),
      });
    return (
      <Picker
        title={pickerTitle}
        options={entries}
        value={value}
        onConfirm={(_, option) => (onChange ?? store)(option)}
        onClear={label ? () => (onChange ?? store)({}) : undefined}
        empty={this.renderMissing(dataAttr)}
      >
        <FormRow {...{ title, required, action }} fault={this.faultAt(title, valueAttr, labelAttr)}>
          {this.getSelectLabel(label, placeholder)}
        </FormRow>
      </Picker>
    );
  }

  /**
   * There is no way to clear it: once given, an answer can be changed but not withdrawn.
   */
  renderYesSelect({ title, required, valueAttr, placeholder }: YesSelectOptions): ReactNode {
    const value = this.valueAt(valueAttr);
    return (
      <Picker
        title={title}
        options={this.yesData}
        value={value}
        onConfirm={chosen => this.inputPostData({ [valueAttr]: chosen })}
      >
        <FormRow className="list-picker" {...{ title, required }} fault={this.faultAt(title, valueAttr)}>
          {this.getSelectLabel(yesNoText(value), placeholder ?? `请选择${title}`)}
        </FormRow>
      </Picker>
    );
  }

  renderTags({ title, required, dataSource, dataAttr, valueAttr, labelAttr }: TagsOptions): ReactNode {
    const options = this.optionsOf(dataSource, dataAttr);
    const chosen: unknown[] = this.valueAt(valueAttr) ?? [];
    // Names of the chosen tags, in the same order as `chosen`: the two lists are matched by
    // position and must be written together.
    const former: unknown[] = (labelAttr && this.valueAt(labelAttr)) || [];
    // A tag that is no longer given keeps the name that it was chosen with.
    const labelOf = (value: unknown) =>
      options.find(option => option.value === value)?.label ?? former[chosen.indexOf(value)];
    // Example: 1 and 2 are chosen as "A" and "B", and the options now hold just 1 and 3, "C".
    // Adding 3 stores [1, 2, 3] with "A", "B", "C", where "B" comes from the former names.
    const store = (values: unknown[]) => {
      const labels = values.map(labelOf);
      this.inputPostData({ [valueAttr]: values, ...(labelAttr && { [labelAttr]: labels }) });
    };
    return (
      <FormBlock {...{ title, required }} fault={this.faultAt(title, valueAttr)}>
        {this.renderMissing(dataAttr) ?? <TagChoice options={options} chosen={chosen} onChange={store} />}
      </FormBlock>
    );
  }

  /**
   * A switch that was never touched looks off, but its value remains `undefined` and not `false`.
   */
  renderSwitch({ title, attr }: SwitchOptions): ReactNode {
    return (
      <SwitchRow
        checked={Boolean(this.valueAt(attr))}
        onChange={checked => this.inputPostData({ [attr]: checked })}
      >
        {title}
      </SwitchRow>
    );
  }

  /** Chooses from a list on the server that is too long for a picker. */
  renderSearchSelect(options: SearchSelectOptions): ReactNode {
    // Two pairs of names: `rowLabel` and `rowValue` belong to the rows of the list, `labelAttr`
    // and `valueAttr` to the form. The list below takes the first pair under the names of the
    // second.
    const { title, required, api, params, rowLabel, rowValue, labelAttr, valueAttr, onChange } = options;
    const value = this.held(undefined, valueAttr);
    // A page's `onChange` gets the whole row, for when it needs more than label and value, and
    // then nothing is stored here.
    const take = (row: FormValues) => {
      if (onChange) {
        onChange(row);
        return;
      }
      this.inputPostData({
        ...(labelAttr && { [labelAttr]: row.label }),
        ...(valueAttr && { [valueAttr]: row.value }),
      });
    };
    return (
      <SearchSelectRow
        {...{ title, required }}
        fault={this.faultAt(title, labelAttr, valueAttr)}
        page={this}
        list={{ title, api, params, labelAttr: rowLabel, valueAttr: rowValue, value, ok: take }}
      >
        {this.getSelectLabel(this.held(options.label, labelAttr), `请选择${title}`)}
      </SearchSelectRow>
    );
  }

  renderDate(options: DateOptions): ReactNode {
    const { title, required, attr, value, mode = 'date', minDate, maxDate, onOk, readonly } = options;
    const { placeholder = `请选择${title}`, pickerTitle = '选择日期', pattern } = options;
    // Used for showing and for storing, so the form holds the date as the same text that the user
    // sees. That text goes through `parseDate` at the next render, so a `pattern` must be one that
    // it can read.
    const format = (date: DateValue) => (mode === 'date' ? formatDate : formatDateTime)(date, pattern);
    const date = this.held(value, attr);
    const text = format(date);
    if (readonly) return this.renderReadOnlyItem({ title, value: text });
    // `onOk` receives the formatted text and not a date, and `undefined` when the user clears the
    // field.
    const write = this.writer(attr, onOk);
    return (
      <DatePicker
        title={pickerTitle}
        mode={mode}
        value={parseDate(date)}
        minDate={parseDate(minDate)}
        maxDate={parseDate(maxDate)}
        openAt={options.openAt}
        onConfirm={chosen => write(format(chosen))}
        onClear={text && !required ? () => write(undefined) : undefined}
      >
        <FormRow {...{ title, required }} fault={this.faultAt(title, attr)}>
          {this.getSelectLabel(text, placeholder)}
        </FormRow>
      </DatePicker>
    );
  }

  /**
   * The button and the list have to stand inside the uploader that they belong to. `reencode`
   * comes before the page's options, which may therefore override it.
   */
  renderAttach({ title = '附件', required, rightText = '选择', ...files }: AttachOptions): ReactNode {
    return (
      <AttachUploader reencode={false} {...files}>
        <FormBlock
          className="util-click-item"
          {...{ title, required }}
          fault={this.faultAt(title)}
          extra={<AttachUploadButton content={rightText}>{rightText}</AttachUploadButton>}
        >
          <AttachFileList canPreview={false} />
        </FormBlock>
      </AttachUploader>
    );
  }

  renderPiceture({ title, required = false, readonly, tip, ...files }: PictureOptions): ReactNode {
    // Passed on for required fields alone. Until it first runs, the title has no entry in
    // `fileOjb`; an empty list sets it to `false`. Two picture fields with the same title would
    // overwrite each other's entry.
    const note = (pictures: readonly unknown[]) => {
      this.fileOjb[title] = pictures.length > 0;
      this.refresh();
    };
    return (
      <FormBlock
        className="flowstate-pic"
        title={title}
        required={required && !readonly}
        fault={this.faultAt(title)}
      >
        <AttachImagePicker
          counting
          fileSuccess={required ? note : undefined}
          {...files}
          readonly={readonly}
        />
        {tip}
      </FormBlock>
    );
  }

  renderMutiList(options: GroupOptions): ReactNode {
    // The cast just drops the type parameters. The group works with this very page, not with a
    // copy.
    const page = this as unknown as FieldPage;
    return <RowGroup {...{ options, page }} fault={this.faultAt(options.title, options.dataAttr)} />;
  }
}
