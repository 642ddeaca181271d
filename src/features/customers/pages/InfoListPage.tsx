/*
 * Lists the records of one kind that a customer has, as plain rows or as cards. The entry of
 * infoPages for the kind says how to query, what to show and whether a record can be opened; the
 * model of the kind loads the list into its state. The list is loaded on mounting and again on
 * return from a page above. Opening a record first puts it into the state, then goes to its detail
 * page.
 */
import type { ReactNode } from 'react';
import { type CustomerRecord, CustomerNamespace as Name } from '@/api/customers/records';
import { LinkRow } from '@/components/LinkRow';
import { RecordRow } from '@/components/RecordRow';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { type InfoPage, infoPages, type ListedInfo } from '../infoPages';
import { type InfoState, idOf, infoModels, listKeyOf } from '../models/customerInfo';
import { type RecordKind, recordPath } from '../recordPaths';
import { CustomerPage } from './CustomerPage';

/** What there is of one kind about a customer. */
abstract class InfoListPage extends CustomerPage<InfoState> {
  /**
   * Picks the entry of infoPages, the model and the key of the list in the state, so these three
   * fit together.
   */
  abstract readonly kind: ListedInfo;

  private get look(): InfoPage {
    return infoPages[this.kind];
  }

  private load(): void {
    const { query = (ID: string) => ({ ID }) } = this.look;
    // Without a query of its own, a kind is asked for with the customer's ID as { ID }.
    void this.dispatch(infoModels[this.kind].initPage(query(this.customerID)));
  }

  override componentDidMount(): void {
    this.load();
  }

  protected override onReturn(): void {
    // A record may have changed while another page was on top, so the list is asked for anew.
    this.load();
  }

  /**
   * Gives undefined for a kind without a detail part, and renderRecord then shows the name of a
   * card as plain text instead of a link.
   */
  private opener(record: CustomerRecord, position: number): (() => void) | undefined {
    const { kind } = this;
    if (!this.look.detail) return undefined;
    return () => {
      // Comes before the move, because currentData is where InfoDetailPage looks for its record by
      // default.
      this.inputData({ currentData: record });
      this.open(
        recordPath(kind as RecordKind, idOf(kind, record)),
        kind === Name.productService ? { FileType: position } : undefined,
      );
    };
  }

  /**
   * An arrow function, since map calls it without the page as this. The place counts from 1 for
   * marks and for the file type of products, so the record at index 0 has position 1. A record
   * without an ID takes its index as key.
   */
  private renderRecord = (record: CustomerRecord, index: number): ReactNode => {
    const { mark, label, title, note, lines = [], labels, extra, areRows } = this.look.list;
    const position = index + 1;
    const key = idOf(this.kind, record) ?? index;
    const open = this.opener(record, position);
    const name = (
      <>
        {title(record, '')} {note?.(record, '')}
      </>
    );
    // Rows are tappable as a whole, whereas a card has a link around its name only.
    if (areRows) {
      return (
        <LinkRow key={key} icon={mark?.(record, position)} extra={extra?.(record, '')} onTap={open!}>
          {name}
        </LinkRow>
      );
    }
    // A card may hold a number to call, so it is no button itself.
    const link = open && (
      <Tap className="whole-row" onClick={open}>
        {name}
      </Tap>
    );
    // The first line holds the name, as a link where there is a detail page. A further line that
    // comes without a label is marked to be cut.
    return (
      <RecordRow
        key={key}
        className="card"
        mark={mark?.(record, position)}
        lines={[
          { text: label, value: link ?? name, look: 'strong' },
          ...lines.map(([text, show]) => ({ text, value: show(record, ''), isCut: !text })),
        ]}
        labels={labels?.map(show => show(record, ''))}
      />
    );
  };

  /**
   * A list that is not in the state draws nothing, while an empty one shows NoData. The heading
   * counts the records at hand.
   */
  override renderBody(): ReactNode {
    const records = this.stateAt(listKeyOf(this.kind)) as CustomerRecord[] | undefined;
    if (!records) return null;
    if (!records.length) return <NoData />;
    const { section, areRows } = this.look.list;
    const rows = records.map(this.renderRecord);
    return (
      <>
        <h2 className="group-title">
          {section}({records.length})
        </h2>
        {areRows ? <div className="adm-list">{rows}</div> : rows}
      </>
    );
  }
}

/**
 * Builds one page class for a kind, with the namespace, kind and needed state taken from the same
 * argument.
 */
const listPage = (namespace: ListedInfo) =>
  connectPage(
    class extends InfoListPage {
      static override namespace = namespace;
      readonly kind = namespace;
      /**
       * The key depends on the kind and is known only at run time, hence the cast.
       */
      override needs = [listKeyOf(namespace)] as never[];
    },
  );

export const ShareholderListPage = listPage(Name.shareholderList);
export const CustomerContactListPage = listPage(Name.contactsList);
export const MainMemberListPage = listPage(Name.mainMemberList);
export const ProductServiceListPage = listPage(Name.productService);
export const MajorClientListPage = listPage(Name.cilentData);
export const LandUsePage = listPage(Name.landData);
export const CertificateListPage = listPage(Name.certifiateData);
export const FinancingListPage = listPage(Name.bankingInfoData);
export const TrademarkListPage = listPage(Name.tradeMarkData);
export const PatentListPage = listPage(Name.patentData);
export const CopyrightListPage = listPage(Name.copyrightData);
export const JudgmentDocListPage = listPage(Name.writData);
export const BreakPromiseListPage = listPage(Name.lawsuitData);
