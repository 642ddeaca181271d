/*
 * Shows one record about a customer, such as a patent or a contact, with its files. What to load
 * and which fields to show comes from the entry of infoPages for the page's kind, and the model of
 * the same kind does the loading. Mounting reads the record's ID from the address, then asks for
 * the record and, if the kind has files, for those too. Most kinds need nothing more and get their
 * class from detailPage; shareholders, products and major clients have subclasses that change the
 * record, the file binding or the end of the page.
 */
import type { ReactNode } from 'react';
import { type CustomerRecord, CustomerNamespace as Name } from '@/api/customers/records';
import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import { DetailSections } from '@/components/DetailSections';
import { FormBlock } from '@/components/FormRow';
import { connectPage } from '@/framework/connectPage';
import {
  type DetailLook,
  date,
  type Field,
  type InfoPage,
  infoPages,
  type ListedInfo,
  text,
} from '../infoPages';
import { type InfoState, infoModels } from '../models/customerInfo';
import { idNameOf } from '../recordPaths';
import { CustomerPage } from './CustomerPage';

/**
 * The kinds whose entry in infoPages has a detail part. The others map to never and drop out of
 * the union, so look can read detail without a check.
 */
type DetailedInfo = {
  [N in ListedInfo]: (typeof infoPages)[N] extends { detail: object } ? N : never;
}[ListedInfo];

/** One record about a customer, with its files. */
abstract class InfoDetailPage extends CustomerPage<InfoState> {
  /**
   * CustomerPage has an empty list here; this page adds the record it shows.
   */
  static override ownState = ['currentData'];
  /**
   * Subclasses set it as a field, which happens after the fields of this class are set. So
   * whatever depends on it is a getter or runs after construction, not a field initializer here.
   */
  abstract readonly kind: DetailedInfo;
  /**
   * Also decides in componentDidMount whether the record is requested there, so a subclass that
   * changes it changes the loading too.
   */
  override needs: ('currentData' | 'shareholderDetail')[] = ['currentData'];

  protected get look(): DetailLook {
    return infoPages[this.kind].detail;
  }

  /** Its ID, as the address has it. */
  protected get recordID(): string {
    return this.props.match?.params[idNameOf(this.kind)];
  }

  /** What the files are bound to. */
  protected get binding(): Record<string, unknown> {
    // Goes into the request for the files next to the table name. By default the files belong to
    // the record itself.
    return { BindTableID: this.recordID, customType: 1 };
  }

  override componentDidMount(): void {
    const { kind, customerID, look } = this;
    // A kind without a query of its own is listed by the customer's ID, as { ID: customerID }.
    // InfoListPage falls back in the same way, so listdata equals the query that loaded the list.
    const { query = (ID: string) => ({ ID }) }: InfoPage = infoPages[kind];
    const id = this.recordID;
    const listdata = query(customerID);
    if (this.needs.includes('currentData')) {
      // The ID is sent under the same name that it has in the address, since idNameOf gives both.
      void this.dispatch(infoModels[kind].initPagedetail({ [idNameOf(kind)]: id }, { listdata }));
    }
    // Kinds without a files entry name no table, so nothing is requested for them and renderBody
    // leaves out the block of files.
    if (look.files) {
      const data = { BindTableName: look.files, ...this.binding };
      void this.dispatch(infoModels[kind].getFiles(data, { id, listdata }));
    }
  }

  override renderHeaderContent(): ReactNode {
    // A kind may have a fixed header; otherwise the parent shows its own header or the customer's
    // name.
    return this.look.header ?? super.renderHeaderContent();
  }

  /**
   * The one place from which renderBody takes its record, so a subclass can show another part of
   * the state by overriding it.
   */
  protected get record(): CustomerRecord | undefined {
    return this.getState('currentData');
  }

  /**
   * Takes the record as an argument because EquityDetail also uses it for instalments, which are
   * records of their own.
   */
  protected rowsOf(record: CustomerRecord, fields: readonly Field[]) {
    return fields.map(([label, show]) => ({ label, value: show(record, this.customerName) }));
  }

  override renderBody(): ReactNode {
    const { record, look } = this;
    if (!record) return null;
    return (
      <>
        <DetailSections sections={[{ title: look.section, data: this.rowsOf(record, look.fields) }]} />
        {look.files && (
          <FormBlock title="附件">{this.renderPart('files', files => this.renderFiles(files))}</FormBlock>
        )}
        {this.renderMore(record)}
      </>
    );
  }

  /**
   * A place for subclasses to add to the end of the page. It is called only once there is a
   * record.
   */
  protected renderMore(_: CustomerRecord): ReactNode {
    return null;
  }
}

/**
 * Read from one instalment in CompanyEquityCatipal, not from the shareholder around it.
 */
const capitalFields: readonly Field[] = [
  ['期数', text('Periods')],
  ['认缴出资额(万元)', text('Amount')],
  ['实物', text('InKindCatipal')],
  ['知识产权', text('IPRCatipal')],
  ['土地使用权', text('TenureCatipal')],
  ['股权', text('EquityCatipal')],
  ['认缴出资日期', date('InvestTime')],
  ['余额缴付期限', date('BalanceDeadline')],
  ['实缴金额(万元)', text('ContractCatipal')],
];

/** A shareholder, with what he has paid in. */
class EquityDetail extends InfoDetailPage {
  static override namespace = Name.shareholderList;
  readonly kind = Name.shareholderList;
  /**
   * Replaces currentData, so the parent's componentDidMount skips its request for the record and
   * only sees to the files.
   */
  override needs = ['shareholderDetail' as const];

  override componentDidMount(): void {
    super.componentDidMount();
    // Stands in for the skipped request and is sent with the shareholder's own ID, not the
    // customer's.
    void this.dispatch(infoModels[this.kind].getEquityDetailsVM({ ID: this.recordID }));
  }

  protected override get record(): CustomerRecord | undefined {
    return this.getState('shareholderDetail') as CustomerRecord | undefined;
  }

  /**
   * Gives each instalment a section without a title. As long as the list is missing, there are no
   * sections.
   */
  protected override renderMore(): ReactNode {
    const instalments = this.getState('shareholderDetail')?.CompanyEquityCatipal ?? [];
    return (
      <DetailSections sections={instalments.map(each => ({ data: this.rowsOf(each, capitalFields) }))} />
    );
  }
}

/**
 * The files of a product lie with its customer, under the product's place in the list. The address of a page above
 * doesn't have it.
 */
class ProductDetail extends InfoDetailPage {
  static override namespace = Name.productService;
  readonly kind = Name.productService;

  protected override get binding(): Record<string, unknown> {
    // InfoListPage puts FileType into the address when it opens a product, counting from 1: the
    // second product of the list has 2.
    return { BindTableID: this.customerID, customType: this.getSearchParam('FileType') };
  }
}

class ClientDetail extends InfoDetailPage {
  static override namespace = Name.cilentData;
  readonly kind = Name.cilentData;

  override componentDidMount(): void {
    super.componentDidMount();
    void this.loadAttach();
  }

  /**
   * The picker needs the record's ID, which is at hand here because renderBody calls this only
   * with a record.
   */
  protected override renderMore({ ID }: CustomerRecord): ReactNode {
    return (
      <FormBlock title="附件(公司LOGO)">
        <AttachImagePicker tableName="TQCustomerMajorCustomers" tableId={ID} readonly />
      </FormBlock>
    );
  }
}

/**
 * Makes a page for a kind that needs no changes. The static namespace and the kind of the instance
 * come from the same argument, so the connected state and the model asked for data belong
 * together.
 */
const detailPage = (namespace: DetailedInfo) =>
  connectPage(
    class extends InfoDetailPage {
      static override namespace = namespace;
      readonly kind = namespace;
    },
  );

export const EquityDetailPage = connectPage(EquityDetail);
export const ProductServiceDetailPage = connectPage(ProductDetail);
export const MajorClientDetailPage = connectPage(ClientDetail);
export const CustomerContactDetailPage = detailPage(Name.contactsList);
export const MainMemberDetailPage = detailPage(Name.mainMemberList);
export const CertificateDetailPage = detailPage(Name.certifiateData);
export const FinancingDetailPage = detailPage(Name.bankingInfoData);
export const TrademarkDetailPage = detailPage(Name.tradeMarkData);
export const PatentDetailPage = detailPage(Name.patentData);
export const CopyrightDetailPage = detailPage(Name.copyrightData);
export const JudgmentDocDetailPage = detailPage(Name.writData);
