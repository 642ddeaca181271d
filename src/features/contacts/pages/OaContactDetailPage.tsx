/*
 * Shows one colleague by the ID in the address, with buttons to write a message or call. Whether
 * the number is private is decided by the colleague's name, and that changes two places: the row
 * shows a masked number without a link, and the foot with both buttons is left out. Body and foot
 * read the same contactDetail, so neither appears before it is loaded.
 */
import type { ReactNode } from 'react';
import type { InnerContact } from '@/api/contacts/records';
import { confirmSms, dialPhone, tellNoNumber } from '@/components/asking';
import type { DetailItem } from '@/components/DetailSections';
import { Foot } from '@/components/Foot';
import { PersonHead } from '@/components/PersonHead';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { maskMobile } from '@/framework/utils/texts';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type ContactRow, contactRowAction } from '../contactRowAction';
import { isPrivate } from '../isPrivate';
import { type OaContactDetailState, oacontactDetail } from '../models/oacontactDetail';

/** A colleague: who it is, and how to reach him. */
export class OaContactDetailPage extends CommonDetailPage<OaContactDetailState> {
  static override namespace = oacontactDetail.namespace;
  override headerContent = '员工信息';
  override needs = ['contactDetail'] as const;

  override componentDidMount(): void {
    void this.dispatch(oacontactDetail.getContactDetail(this.id!));
  }

  private getRows({ FullName, UnitName, DeptName, PositionName, Mobile }: InnerContact): DetailItem[] {
    const isHideMobile = isPrivate(FullName);
    // Carries the flag along with the masked text, so that contactRowAction would not dial it even
    // if it were called.
    const mobile: ContactRow = {
      type: 'mobile',
      value: isHideMobile ? maskMobile(Mobile) : Mobile,
      isHideMobile,
    };
    // The number is a link only if there is one and it may be shown. A private number appears
    // masked as plain text, and a missing one leaves the value empty.
    return [
      { label: '公司', value: UnitName },
      { label: '部门', value: DeptName },
      { label: '岗位', value: PositionName },
      {
        label: '手机',
        value:
          isHideMobile || !Mobile ? (
            mobile.value
          ) : (
            <Tap className="link" onClick={() => contactRowAction(mobile)}>
              {mobile.value}
            </Tap>
          ),
      },
    ];
  }

  override renderBody(): ReactNode {
    const contact = this.getState('contactDetail');
    return (
      contact && (
        <>
          <PersonHead name={contact.FullName} letter={contact.Avatar} />
          {this.renderCommonDetail([{ data: this.getRows(contact) }])}
        </>
      )
    );
  }

  /** Both prompts name the number, so nobody gets them whose number is hidden. */
  override renderFooter(): ReactNode {
    const contact = this.getState('contactDetail');
    // The name is needed to decide whether the number is private, so there are no buttons until
    // the contact has been loaded.
    if (!contact || isPrivate(contact.FullName)) return null;
    const { Mobile } = contact;
    // Turns a prompt into a tap handler: reach(dialPhone) asks with the number if there is one,
    // and otherwise says that there is none. The buttons are therefore shown for a colleague
    // without a number too.
    const reach = (ask: (number: string) => void) => () => (Mobile ? ask(Mobile) : tellNoNumber());
    return (
      <Foot
        buttons={[
          { text: '写信息', onTap: reach(confirmSms) },
          { text: '打电话', onTap: reach(dialPhone) },
        ]}
      />
    );
  }
}

export const Page = connectPage(OaContactDetailPage);
