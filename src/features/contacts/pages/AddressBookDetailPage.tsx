/*
 * Shows one address book entry by the ID in the address, with links that dial its numbers. The
 * entry is loaded on mount and again on return, and the body draws it from the model's state.
 * Editors also get a foot with buttons to delete the entry or to open it in the form.
 */
import type { ReactNode } from 'react';
import type { FirmAddressBookEntry } from '@/api/contacts/records';
import type { DetailItem } from '@/components/DetailSections';
import { Foot } from '@/components/Foot';
import { PersonHead } from '@/components/PersonHead';
import { PhoneLink } from '@/components/PhoneLink';
import { connectPage } from '@/framework/connectPage';
import { noteHandled } from '@/shared/counters';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { isEditor } from '../isEditor';
import { isPrivate } from '../isPrivate';
import { type AddressBookState, addressBook } from '../models/addressBook';

/** An entry of the address book, with its numbers. */
export class AddressBookDetailPage extends CommonDetailPage<AddressBookState> {
  static override namespace = addressBook.namespace;
  override headerContent = '通讯录详情';
  override needs = ['detail'] as const;
  override id: string = this.props.match!.params.addressBookID;

  override componentDidMount(): void {
    this.load();
  }

  /**
   * The edit form is opened from here, so the entry in the state may be out of date when the user
   * comes back.
   */
  protected override onReturn(): void {
    this.load();
  }

  private load(): void {
    void this.dispatch(addressBook.getDetail(this.id));
  }

  /**
   * An extension can be dialled only through its landline: with landline 88160110 and extension
   * 205 the link shows 205 and dials "88160110,205". If the landline is missing or withheld, the
   * extension stays as plain text.
   */
  private getRows({ Name, Position, Mobile, Tel, TelExtension }: FirmAddressBookEntry): DetailItem[] {
    // The dial prompt of an extension names the landline too.
    const landline = isPrivate(Name) ? undefined : Tel;
    return [
      { label: '姓名', value: Name },
      { label: '岗位', value: Position },
      { label: '手机号码', value: Mobile && <PhoneLink number={Mobile} /> },
      { label: '座机直线', value: landline && <PhoneLink number={landline} /> },
      {
        label: '分机号码',
        value:
          TelExtension && landline ? (
            <PhoneLink number={TelExtension} dials={`${landline},${TelExtension}`} />
          ) : (
            TelExtension
          ),
      },
    ];
  }

  override renderBody(): ReactNode {
    const entry = this.getState('detail');
    return (
      entry && (
        <>
          <PersonHead name={entry.Name} />
          {this.renderCommonDetail([{ data: this.getRows(entry) }])}
        </>
      )
    );
  }

  /**
   * An arrow function, because the foot's button calls it without the page as its receiver.
   */
  private remove = (): void => {
    void this.send(addressBook.delete(this.id), {
      question: '是否删除？',
      creates: true,
      done: '删除成功',
      after: noteHandled,
    });
  };

  /**
   * Whoever is no editor gets no foot at all. The edit button passes the ID in the query, as
   * "addressBookAdd?id=7", which is where the form looks for it.
   */
  override renderFooter(): ReactNode {
    return (
      isEditor() && (
        <Foot
          buttons={[
            { text: '删除', onTap: this.remove },
            { text: '编辑', onTap: () => this.goTo(`addressBookAdd?id=${this.id}`), primary: true },
          ]}
        />
      )
    );
  }
}

export const Page = connectPage(AddressBookDetailPage);
