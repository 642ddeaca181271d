/*
 * Shows the user's frequent contacts on the page made for a department's people. Only the request
 * and the row differ; its model fills the same contactList, so the inherited mounting and body
 * work unchanged.
 */
import type { ReactNode } from 'react';
import type { InnerContact } from '@/api/contacts/records';
import { PersonRow } from '@/components/PersonRow';
import { connectPage } from '@/framework/connectPage';
import { contactUse } from '../models/contactUse';
import { ContactMemberPage } from './ContactMemberPage';

/** Whom the user often turns to. */
export class FrequentContactsPage extends ContactMemberPage {
  static override namespace = contactUse.namespace;
  /**
   * Replaces the title that the parent class has just read from the address.
   */
  override headerContent = '常用联系人';

  protected override load(): void {
    void this.dispatch(contactUse.getContacts());
  }

  /**
   * The note is the remark, not the position, and the row has no link to call.
   */
  protected override renderPerson({ ID, FullName, Mobile, Avatar, Remarks }: InnerContact): ReactNode {
    return (
      <PersonRow
        key={ID}
        name={FullName || Mobile}
        letter={Avatar}
        note={Remarks}
        onTap={() => this.goTo(`contactDetail/${ID}`)}
      />
    );
  }
}

export const Page = connectPage(FrequentContactsPage);
