/*
 * Shows a contact person with buttons to call and write, and gives whoever entered the person a
 * footer to delete, edit or share. The person and the tags are loaded separately, so the page can
 * appear before the tag names are there. After a change of sharing, and on return from another
 * page, the person is loaded again. Subclasses can replace `renderOwner` to show the owning record
 * differently.
 */
import message from '@tabler/icons/outline/message.svg?raw';
import phone from '@tabler/icons/outline/phone.svg?raw';
import type { ReactNode } from 'react';
import { isMe } from '@/api/account/currentUser';
import { contactName, type PersonalContact } from '@/api/contactPersons/records';
import type { TagItem } from '@/api/shared/records';
import { writeSms } from '@/components/asking';
import type { DetailItem } from '@/components/DetailSections';
import { showAlert } from '@/components/dialogs';
import { Foot } from '@/components/Foot';
import { FirstCharacter } from '@/components/Letter';
import { PersonHead } from '@/components/PersonHead';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { bindTableLabel, callContact, canCall } from '@/shared/contactPersons';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type ContactDetailState, contactDetail } from '../models/contactDetail';

/** Writes to a contact person, or offers the colleague who may. */
function writeTo(person: PersonalContact): void {
  // The right to call is settled first: without it the tap goes to `callContact`, whether or not
  // there is a mobile number.
  if (!canCall(person)) callContact(person);
  else if (person.Mobile) writeSms(person.Mobile);
  else showAlert('短信提示', '该联系人暂无手机号', [{ text: '取消' }]);
}

/**
 * With tags 1 = A and 3 = B, "1,3" gives "A,B". A value without a matching tag is dropped, because
 * `flatMap` swallows the empty list. Both sides are compared as text, since the split yields
 * strings.
 */
const namesOf = (tagIDs: string, tags: readonly TagItem[]): string =>
  tagIDs
    .split(',')
    .flatMap(value => tags.find(({ TagValue }) => String(TagValue) === value)?.TagName ?? [])
    .join(',');

/** A contact person. Who entered it may change, share and delete it. */
export class ContactDetailPage extends CommonDetailPage<ContactDetailState> {
  static override namespace = contactDetail.namespace;
  override headerContent: ReactNode = '个人资料';
  override needs = ['contactDetail'] as const;

  override componentDidMount(): void {
    this.load();
    void this.dispatch(contactDetail.getTag());
  }

  /**
   * The edit page opens from here, so the person may have changed in the meantime.
   */
  protected override onReturn(): void {
    this.load();
  }

  /**
   * An arrow function, so that it keeps `this` when the footer passes it on as `after`.
   */
  private load = (): void => {
    void this.dispatch(contactDetail.getContactDetail(this.id!));
  };

  /** The record that the person belongs to. */
  protected renderOwner({ BindTableValue }: PersonalContact): ReactNode {
    return BindTableValue;
  }

  private getRows(person: PersonalContact): DetailItem[] {
    const { CompanyName, Position, Mobile, Tel, Email, TagIDs, IsShare, Inputer, BindTableName } = person;
    const shared = [
      { label: '手机', value: Mobile },
      { label: '电话', value: Tel },
      { label: '邮箱', value: Email },
    ];
    // Sharing decides what is listed: a shared person shows mobile, landline and email, any other
    // shows who entered him instead. The tag names are filled in once the tags are loaded.
    return [
      { label: '公司', value: CompanyName },
      { label: '职位', value: Position },
      ...(IsShare ? shared : []),
      { label: '标签', value: TagIDs && this.renderPart('tags', tags => namesOf(TagIDs, tags), '') },
      ...(IsShare ? [] : [{ label: '所属来源', value: Inputer }]),
      { label: BindTableName ? bindTableLabel(BindTableName) : '', value: this.renderOwner(person) },
    ];
  }

  /**
   * 'off' only changes the look. The button still reacts, because `callContact` and `writeTo` both
   * deal with a user who may not call.
   */
  private renderAction(text: string, svg: string, person: PersonalContact, onTap: typeof callContact) {
    return (
      <button type="button" className={`link ${canCall(person) ? '' : 'off'}`} onClick={() => onTap(person)}>
        <Icon svg={svg} />
        {text}
      </button>
    );
  }

  override renderBody(): ReactNode {
    return this.renderPart('contactDetail', person => {
      const name = contactName(person);
      return (
        <>
          <PersonHead name={name} mark={<FirstCharacter name={name} />}>
            {this.renderAction('呼叫', phone, person, callContact)}
            {this.renderAction('信息', message, person, writeTo)}
          </PersonHead>
          {this.renderCommonDetail([{ data: this.getRows(person) }])}
        </>
      );
    });
  }

  override renderFooter(): ReactNode {
    const person = this.getState('contactDetail');
    // No buttons until the person is loaded, and none for a user who did not enter him.
    if (!person || !isMe(person.InputerID)) return null;
    // The model refuses to delete the last contact person of a record, so this can fail even after
    // the user has confirmed.
    const remove = () =>
      this.send(contactDetail.deleteContact(person), {
        question: '确定删除联系人？',
        creates: true,
        done: '已删除联系人',
      });
    // The new state of sharing comes from loading again; without that, the button would keep its
    // old text and the next tap would send the same value again.
    const share = () =>
      this.send(contactDetail.editShare(person), {
        question: '确定修改共享联系人状态？',
        after: this.load,
        done: '修改成功',
        leave: false,
      });
    return (
      <Foot
        buttons={[
          { text: '删除', onTap: remove },
          { text: '编辑', onTap: () => this.goTo(`contactEdit/${person.ID}`) },
          { text: person.IsShare ? '还原共享联系人' : '设为共享联系人', onTap: share, wide: true },
        ]}
      />
    );
  }
}

export const Page = connectPage(ContactDetailPage);
