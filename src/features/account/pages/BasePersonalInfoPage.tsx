/*
 * Shows a person's own data and saves a changed picture, gender or birthday without a submit
 * button. A change goes into the state first, so it is on screen at once, and then into a queue
 * that sends it. When its turn comes, save dispatches the request and writes the outcome into
 * faults, from which the rows take their marks. Pictures and account data wait in separate queues,
 * both bound to the session in which the page was created. Name, phone, mail and position are read
 * only.
 */
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import type { ReactNode } from 'react';
import { Gender, genderText, type LoginUserEdit } from '@/api/account/records';
import { DatePicker } from '@/components/DatePicker';
import { FormRow, ReadOnlyRow } from '@/components/FormRow';
import { Picker } from '@/components/Picker';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { authProvider } from '@/framework/http/authProvider';
import { PageBase } from '@/framework/PageBase';
import { failureText, toastError } from '@/framework/toastError';
import { formatDate, parseDate } from '@/framework/utils/dates';
import { avatarForm } from '../avatarForm';
import { type AccountInfoState, accountinfo, type InfoField } from '../models/accountinfo';
import { Avatar } from './Avatar';
import { usualBirthday } from './fields';

/**
 * 0 is offered beside the two genders as a choice of its own; as the current value the picker gets
 * undefined in its place.
 */
const genders = [0, Gender.Woman, Gender.Man].map(value => ({ label: genderText(value), value }));
/**
 * Months count from 0, so this is 31 December 1789. It is the date picker's lower limit, and
 * renderBody treats any earlier date as no birthday.
 */
const earliestBirthday = new Date(1789, 11, 31);

/**
 * Runs tasks one after another: the server must not take an older change for the newest.
 * Those that still wait when the person signs out are dropped, or they would change the next one's account.
 */
function inTurn() {
  // Read once, when the queue is made; each task compares it with the session at the moment its
  // turn comes.
  const { session } = authProvider;
  let last: Promise<void> = Promise.resolve();
  return (task: () => Promise<void>): void => {
    // A task must not reject, or then would skip all that follow in this queue; save keeps to this
    // by catching its failures. A task that is already running when the session changes is not
    // stopped.
    last = last.then(() => (session === authProvider.session ? task() : undefined));
  };
}

/** The person's own facts. Every change is saved at once; one that could not be saved stays on show, marked so. */
export class BasePersonalInfoPage extends PageBase<AccountInfoState> {
  static override namespace = accountinfo.namespace;
  static ownState = [];
  override headerContent = '个人信息';
  override needs = ['info'] as const;
  /**
   * Two queues, so that a slow upload does not hold back a change of gender or birthday.
   */
  private uploads = inTurn();
  private saves = inTurn();

  override componentDidMount(): void {
    this.getData();
  }

  getData(): void {
    void this.dispatch(accountinfo.getHeadImageAction());
    void this.dispatch(accountinfo.getPersonInfoAction());
  }

  /**
   * Without a fault the marks of these fields are cleared. The faults are copied from the current
   * state, so marks on other fields survive.
   */
  private mark(fields: readonly InfoField[], fault?: string): void {
    const faults = { ...this.getState('faults') };
    for (const field of fields) faults[field] = fault;
    this.inputData({ faults });
  }

  /** Saves one field, and with it those that `covers` names. */
  private async save(
    field: InfoField,
    covers: readonly InfoField[],
    data?: LoginUserEdit,
    file?: FormData,
  ): Promise<void> {
    try {
      await this.dispatch(accountinfo.modifyPersonInfoAction(data, { file }));
      this.mark(covers);
    } catch (failure) {
      toastError(failure);
      // Only the field whose change started this save is marked, even if the data held a change of
      // the other one too.
      this.mark([field], failureText(failure));
    }
  }

  onChange = (files: File[]): void => {
    // The last file with an image type counts: a.png, b.pdf, c.jpg gives c.jpg. With none, the
    // present picture stays.
    const picture = files.filter(({ type }) => /image/i.test(type)).pop();
    if (!picture) return;
    this.inputData({ picture });
    this.mark(['picture']);
    this.uploads(() => this.save('picture', ['picture'], undefined, avatarForm(picture)));
  };

  changeGender = (gender: number): void => this.changeAccount('Gender', gender);

  changeBirthday = (date: Date): void => this.changeAccount('Birthday', formatDate(date));

  private changeAccount(field: 'Gender' | 'Birthday', value: number | string | null): void {
    const info = this.getState('info');
    if (!info) return;
    const account = { ...info.Account, [field]: value, Dept: info.Account.Dept || 'Dept' };
    // renderBody lays changeinfo over the account, so a value left there would hide the new one.
    this.inputData({ info: { ...info, Account: account }, changeinfo: undefined });
    this.mark([field]);
    // The inner getState runs when the task's turn comes, so the request carries the newest
    // account. If gender and then birthday change while an earlier save is under way, the first of
    // the two already sends both; hence a success clears both marks.
    this.saves(() => this.save(field, ['Gender', 'Birthday'], this.getState('info')));
  }

  renderHeadImage(path?: string): ReactNode {
    return <Avatar size={56} path={path} picture={this.getState('picture')} onPick={this.onChange} />;
  }

  /** The main position of the person. */
  protected renderPosition(): ReactNode {
    const positions = this.getState('info')?.Positions ?? [];
    // The first position that is not part-time, or else simply the first; without positions the
    // rows stay empty.
    const position = positions.find(({ IsPartTime }) => !IsPartTime) ?? positions[0];
    return (
      <section className="card">
        <ReadOnlyRow label="所在企业">{position?.UnitName}</ReadOnlyRow>
        <ReadOnlyRow label="部门">{position?.DeptName}</ReadOnlyRow>
        <ReadOnlyRow label="岗位">{position?.PositionName}</ReadOnlyRow>
      </section>
    );
  }

  override renderBody() {
    const account = this.getState('info')?.Account;
    const saved = { ...account, ...this.getState('changeinfo') };
    const date = parseDate(saved.Birthday);
    // Some servers send a day of the year 1 for none.
    const birthday = date && date < earliestBirthday ? undefined : date;
    const faults = this.getState('faults') ?? {};
    return (
      <>
        <div className="adm-list">
          <FormRow
            title="头像"
            className="row"
            fault={faults.picture}
            extra={<Icon svg={chevronRight} className="adm-list-item-content-arrow" />}
          >
            {this.renderHeadImage(this.getState('headImage')?.Image)}
          </FormRow>
        </div>
        <section className="card">
          <ReadOnlyRow label="姓名">{account?.RealName}</ReadOnlyRow>
          <ReadOnlyRow label="电话">{account?.Mobile}</ReadOnlyRow>
          <ReadOnlyRow label="邮箱">{account?.Email}</ReadOnlyRow>
        </section>
        <div className="adm-list">
          <Picker options={genders} value={saved.Gender || undefined} onConfirm={this.changeGender}>
            <FormRow title="性别" fault={faults.Gender}>
              {genderText(saved.Gender)}
            </FormRow>
          </Picker>
          <DatePicker
            title="选择生日"
            value={birthday}
            minDate={earliestBirthday}
            maxDate={new Date()}
            openAt={usualBirthday}
            onConfirm={this.changeBirthday}
            onClear={birthday && (() => this.changeAccount('Birthday', null))}
          >
            <FormRow title="生日" fault={faults.Birthday}>
              {birthday ? formatDate(birthday) : <span className="placeholder">请选择(可选)</span>}
            </FormRow>
          </DatePicker>
        </div>
        {this.renderPosition()}
      </>
    );
  }
}

export const Page = connectPage(BasePersonalInfoPage);
