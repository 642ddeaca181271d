/*
 * Extends the contact person's page so that the name of the owning record becomes a link to that
 * record's own page.
 */
import type { ReactNode } from 'react';
import type { BindTable, PersonalContact } from '@/api/contactPersons/records';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { ContactDetailPage } from './ContactDetailPage';

const ownerPaths: Record<BindTable, string> = {
  TQCustomer: 'details',
  TQRentalProject: 'projectdetails',
  TQClue: 'clueDetail',
  TQContract: 'contractdetails',
};

/** A contact person out of the list of all: the page leads to the record that he belongs to. */
export class PersonalContactDetailPage extends ContactDetailPage {
  override showloading = false;

  protected override renderOwner({ BindTableName, BindTableID, BindTableValue }: PersonalContact): ReactNode {
    // A person bound to `TQClue` with ID 8 leads to `clueDetail/8`.
    const path = BindTableName && ownerPaths[BindTableName];
    // Without a known table or a name there is nothing to link, so the bare value is shown.
    if (!path || !BindTableValue) return BindTableValue;
    return (
      <Tap className="link" onClick={() => this.goTo(`${path}/${BindTableID}`)}>
        {BindTableValue}
      </Tap>
    );
  }
}

export const Page = connectPage(PersonalContactDetailPage);
