/*
 * Lists what visits to one customer have brought and offers a button to call his contact persons.
 * Mounting starts two independent loads, the records and the phone numbers, and each part of the
 * page appears when its own data is there. The records are loaded again on return and whenever the
 * filter for the user's own visits is switched, with the filter always read from the state.
 */
import home from '@tabler/icons/outline/home.svg?raw';
import phone from '@tabler/icons/outline/phone.svg?raw';
import type { ReactNode } from 'react';
import { currentUser } from '@/api/account/currentUser';
import type { VisitRecord } from '@/api/visits/records';
import { FloatingButton } from '@/components/FloatingButton';
import { PassingText } from '@/components/MarqueeText';
import { Picker } from '@/components/Picker';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { dialContact } from '@/shared/contactPersons';
import { ModelPage } from '@/shared/pages/ModelPage';
import { type InterviewDetailsState, interviewdetails } from '../models/interviewdetails';
import '@/shared/followUps/followUps.css';
import './VisitRecordsPage.css';

/**
 * Pairs each label with a field of `VisitRecord`. `as const` keeps the literal names, so that
 * `record[field]` is type-checked.
 */
const lines = [
  ['企业情况', 'CustomerSituation'],
  ['企业意见和建议', 'CustomerSuggestion'],
  ['企业需求', 'CustomerDemand'],
] as const;

/** What the visits to a customer have brought, and the way to call him. */
export class VisitRecordsPage extends ModelPage<InterviewDetailsState> {
  static override namespace = interviewdetails.namespace;
  static ownState = [];
  private readonly customerID: string = this.props.match?.params.customerID;
  override headerContent = <PassingText text={this.props.match?.params.customerName} />;

  override componentDidMount(): void {
    this.loadRecords();
    void this.dispatch(interviewdetails.getCustomerDetail(this.customerID));
  }

  /** A record may have been corrected. */
  protected override onReturn(): void {
    this.loadRecords();
  }

  private loadRecords(): void {
    const { customerID: CustomerID } = this;
    // Without the filter `OperatorID` stays undefined, so the query is limited by customer only.
    const OperatorID = this.getState('isOnlyMy') ? currentUser.id : undefined;
    void this.dispatch(interviewdetails.getAllRecord({ CustomerID, OperatorID }));
  }

  private toggleOwn = (): void => {
    // Has to come before `loadRecords`, which reads the filter back from the state; the other way
    // round the list would show the previous choice.
    this.inputData({ isOnlyMy: !this.getState('isOnlyMy') });
    this.loadRecords();
  };

  private openCustomer = (): void => {
    // For customer 57, a URL containing `/details/57/interviewDetail/` means that his dashboard
    // lies directly below, so going back reaches it without stacking a second one. From elsewhere,
    // such as the plan page, `details/57` is opened.
    const dashboard = `details/${this.customerID}`;
    // The customer may be the page below.
    if (this.props.match?.url.includes(`/${dashboard}/interviewDetail/`)) this.goBack();
    else this.goTo(dashboard);
  };

  override renderHeaderRight(): ReactNode {
    return (
      <button type="button" aria-label="客户详情" onClick={this.openCustomer}>
        <Icon svg={home} />
      </button>
    );
  }

  override renderHeadBody(): ReactNode {
    return (
      <div className="list-bar">
        <strong>走访记录</strong>
        <label>
          只看我的
          <input type="checkbox" checked={!!this.getState('isOnlyMy')} onChange={this.toggleOwn} />
        </label>
      </div>
    );
  }

  private renderRecord = (record: VisitRecord) => {
    // `FlowProjectID` is both the list key and the path to the record, so it has to be unique
    // within the list.
    const { FlowProjectID, VisitDate, DeptName, Operator } = record;
    return (
      <li key={FlowProjectID}>
        <Tap className="lines" onClick={() => this.goTo(`record/${FlowProjectID}`)}>
          <strong>
            [ {formatDate(VisitDate)} ] {DeptName} - {Operator}
          </strong>
          {lines.map(([label, field]) => (
            <p key={field}>
              <span className="soft">{label}：</span>
              {record[field] || '暂无'}
            </p>
          ))}
        </Tap>
      </li>
    );
  };

  /**
   * An empty list shows the no-data notice; `renderPart` deals with records that have not been
   * loaded.
   */
  override renderBody(): ReactNode {
    return this.renderPart('allRecords', records =>
      records.length ? (
        <section className="card">
          <ol className="follow-ups visits">{records.map(this.renderRecord)}</ol>
        </section>
      ) : (
        <NoData />
      ),
    );
  }

  override renderFooter(): ReactNode {
    // Covers both numbers that have not arrived and a customer for whom nobody has a mobile
    // number. The model has already removed persons without one, so `mobile` is filled in each
    // option.
    const phones = this.getState('phones');
    if (!phones?.length) return null;
    return (
      <FloatingButton show>
        <Picker
          title="联系人"
          okText="拨打"
          options={phones}
          onConfirm={(_, { mobile }) => dialContact(mobile)}
        >
          <button type="button" aria-label="拨打">
            <Icon svg={phone} />
          </button>
        </Picker>
      </FloatingButton>
    );
  }
}

export const Page = connectPage(VisitRecordsPage);
