/*
 * Lets the user tick colleagues in a full-screen popup, by going down from companies through
 * departments or by searching. The path of entered levels, the search text and the ticks are kept
 * in the contactSelect state; whether departments or people are on show is worked out from the
 * path and the text. Opening resets all three and loads the companies, and every way out hands the
 * ticks to the caller through confirm. The caller then has to close the popup, as its visibility
 * is a prop.
 */
import building from '@tabler/icons/outline/building.svg?raw';
import type { ReactNode } from 'react';
import { type InnerContact, type OaDeptEntry, SelectType } from '@/api/contacts/records';
import { pictureService } from '@/api/files/services';
import { CachedImage } from '@/components/CachedImage';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { LinkRow } from '@/components/LinkRow';
import { Popup } from '@/components/Popup';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NavBar } from '@/framework/frame/NavBar';
import { NoData } from '@/framework/frame/NoData';
import person from '@/framework/pictures/person.svg';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type ContactSelectState, contactSelect, type PickedContact } from '../models/contactSelect';
import '@/shared/pickers/SelectModal.css';

interface PickerProps {
  isOpen: () => boolean;
  /** Who is ticked when it opens. */
  selected?: readonly PickedContact[];
  confirm: (selected: readonly PickedContact[]) => void;
}

interface ViewProps {
  visible: boolean;
  picked?: readonly PickedContact[];
  confirm: PickerProps['confirm'];
}

const pictureOf = ({ ID }: InnerContact) =>
  pictureService.getPictureSrc({ BindTableName: 'SysAccount', BindTableID: ID });

class ContactLevels extends SearchListPage<ContactSelectState, ViewProps> {
  static override namespace = contactSelect.namespace;
  static ownState = [];
  override searchDelay = 0;

  /**
   * Left empty so that mounting requests nothing; the first request is made by open, when the
   * popup appears.
   */
  override componentDidMount(): void {}

  /**
   * Starts afresh from the caller's selection, so ticks from an earlier opening do not linger. The
   * search text has to go as well: with one left over, people would be listed instead of
   * companies.
   */
  private open = (): void => {
    this.inputData({ selected: this.props.picked ?? [], Key: '' });
    this.enter([]);
  };

  /**
   * The level the user is in, or undefined while the companies are on show.
   */
  private get last(): OaDeptEntry | undefined {
    return this.getState('clickDepts').slice(-1)[0];
  }

  /** A search, and a department without others below it, list people. */
  private get selectType(): SelectType {
    // With no text, an empty path gives COMPANY, a path ending in a department with others below
    // it DEPT, and one ending in a leaf CONTACT. Any text gives CONTACT, whatever the path.
    if (this.getState('Key') || this.last?.IsLeaf) return SelectType.CONTACT;
    return this.last ? SelectType.DEPT : SelectType.COMPANY;
  }

  private get listsPeople(): boolean {
    return this.selectType === SelectType.CONTACT;
  }

  private enter(clickDepts: readonly OaDeptEntry[]): void {
    // The path must be stored before the next line, since last is read from the state. The other
    // way round, the level being left would be loaded again.
    this.inputData({ clickDepts });
    if (this.last?.IsLeaf) void this.getList();
    else void this.dispatch(contactSelect.getDept(this.last?.Dept.ID));
  }

  /**
   * A search stays within the department entered last. At the companies there is none, so DirID is
   * undefined here and the model sends false instead.
   */
  override getList(): Promise<unknown> {
    return this.dispatch(contactSelect.getContacts({ PageIndex: 1, DirID: this.last?.Dept.ID }));
  }

  /** Without a text, the level that was entered shows again. */
  override inputSearchWithCur({ Key }: { Key?: string } = {}): Promise<unknown> {
    // An undefined Key means that the text has not changed; an empty one clears it.
    if (Key !== undefined) this.inputData({ Key });
    // Once the text is cleared at a level of companies or departments, nothing is requested,
    // because depts still holds that level. In a leaf the people are fetched again, now without
    // the filter.
    return this.listsPeople ? this.getList() : Promise.resolve();
  }

  /**
   * Takes the last level off the path, so from company and department it goes to the company, then
   * to the companies, and from there out. While a search text is set it leaves at once, without
   * going up.
   */
  private goUp = (): void => {
    if (this.last && !this.getState('Key')) this.enter(this.getState('clickDepts').slice(0, -1));
    else this.confirm();
  };

  private confirm = (): void => {
    // A search still waiting for its timer would otherwise start after the picker has been
    // answered.
    this.clearSearchTimer();
    this.props.confirm(this.getState('selected'));
  };

  /**
   * Adds the contact or, if it is ticked already, removes it. With 1 and 2 ticked, a tap on 2
   * leaves a shorter list, [1], which is taken as it is; a tap on 3 filters nothing out, so 3 is
   * appended.
   */
  private toggle(contact: InnerContact): void {
    const { ID, FullName, Position } = contact;
    const selected = this.getState('selected');
    const others = selected.filter(picked => picked.ID !== ID);
    // Name and Code are what other records call these values. Without a user name the full name
    // also serves as the Code.
    const picked = { ...contact, Name: FullName, Code: Position?.UserName ?? FullName };
    this.inputData({ selected: others.length < selected.length ? others : [...others, picked] });
  }

  override renderItemsContent(contact: InnerContact): ReactNode {
    return (
      <ChoiceRow
        type="checkbox"
        isChosen={this.getState('selected').some(({ ID }) => ID === contact.ID)}
        onChoose={() => this.toggle(contact)}
        mark={<CachedImage src={pictureOf(contact)} missing={person} width={40} height={40} radius="50%" />}
      >
        {contact.FullName || contact.Mobile}
      </ChoiceRow>
    );
  }

  private renderDepts(): ReactNode {
    const depts = this.getState('depts');
    // Undefined means that the level has not been loaded, which is not the same as a level with
    // nothing in it.
    if (!depts) return this.renderMissing('depts');
    if (depts.length === 0) return <NoData />;
    return depts.map(dept => (
      <LinkRow
        key={dept.Dept.ID}
        icon={this.last ? undefined : <Icon svg={building} className="iconoa" />}
        onTap={() => this.enter([...this.getState('clickDepts'), dept])}
      >
        {dept.Dept.DeptName}
      </LinkRow>
    ));
  }

  /**
   * The count covers all ticks, also those made in other departments or brought along by the
   * caller. At the companies there is no confirm button; going back does its work there.
   */
  override render(): ReactNode {
    const { length } = this.getState('selected');
    return (
      <Popup
        name="企业通讯录"
        position="full"
        className="tree-model"
        visible={this.props.visible}
        onClose={this.goUp}
        onOpen={this.open}
      >
        <NavBar back onBack={this.goUp}>
          企业通讯录
        </NavBar>
        {this.renderSearch({ placeholder: '搜索' })}
        <div
          className="container-fill container-column container-scrollable container-no-white"
          ref={this.refScroll}
        >
          {this.listsPeople ? this.getListView() : this.renderDepts()}
        </div>
        {this.selectType !== SelectType.COMPANY && (
          <Foot buttons={[{ text: `确定（${length}）`, onTap: this.confirm, primary: true }]} />
        )}
      </Popup>
    );
  }
}

const Levels = connectPage(ContactLevels);

/**
 * Picks colleagues, company by company and department by department. Going back from the companies answers what has
 * been picked, as "确定" does.
 *
 *     <EnterpriseContactPicker
 *       isOpen={() => !!this.getState('openContacts')}
 *       selected={this.getState('contacts')}
 *       confirm={contacts => this.inputData({ openContacts: false, contacts })}
 *     />
 */
export const EnterpriseContactPicker = ({ isOpen, selected, confirm }: PickerProps) => (
  <Levels picked={selected} confirm={confirm} visible={isOpen()} />
);
