/*
 * Shows one level of a tree of departments: the people of a department first, then the departments
 * directly below it. The list lives in the model's state under the department's own ID, so pages
 * stacked for different departments keep separate lists. Tapping a row notes in `opened` whether a
 * person was opened before the route changes. On return, `onReturn` first writes back whatever
 * list `opened` hands it and then loads the department again.
 */
import type { ReactNode } from 'react';
import type { FirmAddressBookItem } from '@/api/contacts/records';
import { AddButton } from '@/components/AddButton';
import { LinkRow } from '@/components/LinkRow';
import { PersonRow } from '@/components/PersonRow';
import { PhoneLink } from '@/components/PhoneLink';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { pathPart } from '@/framework/routing';
import { firmSettings } from '@/shared/firmSettings';
import { ModelPage } from '@/shared/pages/ModelPage';
import { OpenedRow } from '@/shared/pages/OpenedRow';
import { isEditor } from '../isEditor';
import { type ContactOrganizationState, contactOrganization } from '../models/contactOrganization';

/** The people of a department, and the departments below it. */
export class OrganizationPage extends ModelPage<ContactOrganizationState> {
  static override namespace = contactOrganization.namespace;
  /**
   * Must stay above `needs`: class fields are set in order, and `needs` reads this one.
   */
  deptID: string = this.props.match!.params.parentId;
  /**
   * A name made of blanks alone trims to an empty text and so falls back to the general title.
   */
  override headerContent = this.props.match!.params.deptName.trim() || '组织架构';
  override needs = [this.deptID];
  private readonly opened = new OpenedRow();

  override componentDidMount(): void {
    this.load();
  }

  protected override onReturn(): void {
    // The stored list is replaced only if `others` returns one; the request that follows brings
    // the current list in either case.
    const items = this.opened.others(this.getState(this.deptID));
    if (items) this.inputData({ [this.deptID]: items });
    this.load();
  }

  private load(): void {
    void this.dispatch(contactOrganization.getDept(this.deptID));
  }

  /**
   * Rows of departments pass no person, so `note` then receives undefined and any earlier person
   * isn't passed on again.
   */
  private open(route: string, person?: FirmAddressBookItem): void {
    this.opened.note(person);
    this.goTo(route);
  }

  /** People are added to the office itself; the form says to which of its departments they belong. */
  private get canAdd(): boolean {
    // The route gives the ID as text, hence the String() for the strict comparison.
    return this.deptID === String(firmSettings.wyglc.ID) && isEditor();
  }

  private renderPerson(person: FirmAddressBookItem): ReactNode {
    const { ID, Name, PositionName, Mobile } = person;
    return (
      <PersonRow
        key={ID}
        name={Name}
        note={PositionName}
        extra={Mobile && <PhoneLink number={Mobile} />}
        onTap={() => this.open(`addressBookDetail/${ID}`, person)}
      />
    );
  }

  /**
   * Blanks are taken out of the name for the address only, so "A 1 部" travels as "A1部" while the
   * row shows it unchanged. A count of 0 becomes the text "0".
   */
  private renderDepartment({ ID, Name, AccountCount }: FirmAddressBookItem): ReactNode {
    return (
      <LinkRow
        key={ID}
        extra={AccountCount?.toString()}
        onTap={() => this.open(`${ID}/${pathPart(Name.replace(/\s/g, ''))}`)}
      >
        {Name}
      </LinkRow>
    );
  }

  override renderBody(): ReactNode {
    // A missing list means that nothing is held yet and draws nothing; an empty list is an answer
    // and draws the notice.
    const items = this.getState(this.deptID);
    if (!items) return null;
    if (items.length === 0) return <NoData />;
    const departments = items.filter(({ DataType }) => DataType === 'SYSDept');
    // Whatever isn't marked 'SYSDept' counts as a person, so no item drops out between the two
    // lists.
    const people = items.filter(({ DataType }) => DataType !== 'SYSDept');
    return (
      <>
        {people.length > 0 && (
          <section className="adm-list">{people.map(person => this.renderPerson(person))}</section>
        )}
        {departments.length > 0 && (
          <section className="adm-list">
            {people.length > 0 && <h2 className="adm-list-header">部门</h2>}
            {departments.map(department => this.renderDepartment(department))}
          </section>
        )}
      </>
    );
  }

  override renderFooter(): ReactNode {
    return this.canAdd && <AddButton onTap={() => this.goTo('addressBookAdd')} />;
  }
}

export const Page = connectPage(OrganizationPage);
