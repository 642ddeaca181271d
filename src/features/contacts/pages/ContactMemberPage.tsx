/*
 * Lists the people of the department that the address names, with a link to call each one whose
 * number may be shown. Mounting calls load, and renderBody hands each person to renderPerson. A
 * subclass can replace these two and keep the rest, as long as its model also fills contactList.
 */
import type { ReactNode } from 'react';
import type { InnerContact } from '@/api/contacts/records';
import { PersonRow } from '@/components/PersonRow';
import { PhoneLink } from '@/components/PhoneLink';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { ModelPage } from '@/shared/pages/ModelPage';
import { isPrivate } from '../isPrivate';
import { type ContactListState, contactMember } from '../models/contactMember';

/** The people of a department. */
export class ContactMemberPage extends ModelPage<ContactListState> {
  static override namespace = contactMember.namespace;
  static ownState = [];
  /**
   * The title comes from the address too, so it is there before the people are loaded.
   */
  override headerContent: string = this.props.match!.params.deptName;
  override needs = ['contactList'] as const;

  override componentDidMount(): void {
    this.load();
  }

  protected load(): void {
    void this.dispatch(contactMember.getContacts(this.props.match!.params.deptId));
  }

  /**
   * A person whose number is private still has a row that opens the details; only the link to call
   * is left out.
   */
  protected renderPerson({ ID, FullName, Mobile, Avatar, PositionName }: InnerContact): ReactNode {
    return (
      <PersonRow
        key={ID}
        name={FullName || Mobile}
        letter={Avatar}
        note={PositionName}
        extra={Mobile && !isPrivate(FullName) && <PhoneLink number={Mobile} />}
        onTap={() => this.goTo(`contactDetail/${ID}`)}
      />
    );
  }

  override renderBody(): ReactNode {
    const people = this.getState('contactList');
    // An undefined list is not loaded yet and shows nothing; an empty one is loaded and shows the
    // "no data" picture.
    if (!people?.length) return people && <NoData />;
    return <section className="adm-list">{people.map(person => this.renderPerson(person))}</section>;
  }
}

export const Page = connectPage(ContactMemberPage);
