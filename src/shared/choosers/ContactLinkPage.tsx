import type { ReactNode } from 'react';
import { LinkmanKind } from '@/api/clues/records';
import type { PersonalContact } from '@/api/contactPersons/records';
import { Foot } from '@/components/Foot';
import type { Action, Answering } from '@/framework/models';
import { toast } from '@/framework/toast';
import { Chooser } from './Chooser';

/** Which record a contact person belongs to. */
export type Binding = Pick<PersonalContact, 'BindTableName' | 'BindTableID' | 'BindTableValue'> & {
  GroupNames?: string;
  GroupIDs?: number;
};

/** Links the contact person that has just been made to one of the records in the list. */
export abstract class ContactLinkPage<T extends object> extends Chooser<T> {
  /** What is said when nothing is chosen. */
  protected abstract readonly missing: string;
  protected abstract bindingOf(row: T): Binding;
  protected abstract link(contactID: string, binding: Binding): Action & Answering<unknown>;

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: this.searchText });
  }

  private confirm = (): unknown => {
    const chosen = this.getState('dataItem') as T | undefined;
    if (!chosen) {
      toast.fail(this.missing);
      return undefined;
    }
    const { cardID, type } = this.props.match!.params;
    // Three pages have led here from the list of contact persons.
    const way =
      Number(type) === LinkmanKind.NOMALCONTACT
        ? { leave: () => this.goBackOver(3) }
        : { next: () => '/service' };
    return this.send(this.link(cardID, this.bindingOf(chosen)), { done: '关联成功', ...way });
  };

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '确认关联', onTap: this.confirm, primary: true }]} />;
  }
}
