/*
 * Shows the user's customers as cards under a search box, a row of tag tabs and a set of filters.
 * The base page drives the list; this class tells it what to filter by, how the head looks and how
 * one record is drawn. On mounting, it also asks for the tag counts and for the options of two
 * filters, so the tabs and those options arrive separately from the list. Tapping a card leads to
 * one of two detail pages, depending on the type of the customer, and enterprises also get swipe
 * actions for visits.
 */
import footprints from '@tabler/icons/outline/walk.svg?raw';
import type { ReactNode } from 'react';
import { type CompanyCustomer, CustomerType, ParkStatus, parkStatusText } from '@/api/customers/records';
import { Fact } from '@/components/Fact';
import { Figures } from '@/components/Figures';
import { StageTabs } from '@/components/StageTabs';
import { SwipeAction } from '@/components/SwipeAction';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { pathPart } from '@/framework/routing';
import { elapsedTimeText, formatDate } from '@/framework/utils/dates';
import { rowsWith } from '@/framework/utils/lists';
import { toSearchParams } from '@/framework/utils/searchParams';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { type CustomerListState, customerList } from '../models/customerList';
import './CustomerListPage.css';

/**
 * The two codes are used twice: to ask for the options on mounting, and in getFilters to tie a
 * filter to its options.
 */
const types = 'CUSTOMER/kehlx';
const industries = 'CUSTOMER/chanylx';
/**
 * The undefined value means that nothing is chosen, which is also what sliderResetData puts back.
 */
const all = { label: '全部', value: undefined };
const none = '暂无';

/**
 * A type that has no entry here is marked 个 in the card.
 */
const typeMarks: Partial<Record<number, string>> = {
  [CustomerType.Enterprise]: '企',
  [CustomerType.Team]: '团',
};

/** The customers whom the user looks after. */
export class CustomerListPage extends FilterListPage<CustomerListState> {
  static override namespace = customerList.namespace;
  static ownState = [];
  override headerContent = '客户';
  override searchDelay = 0;
  /**
   * Holds the attr of each entry in getFilters. A filter added there needs its key here too, or a
   * reset would leave it out.
   */
  override sliderResetData = {
    selectedCustomerType: undefined,
    selectedVirtualRegister: undefined,
    selectedCustomerSubStatus: undefined,
    selectedIndustryCategoryValue: undefined,
  };

  override componentDidMount(): void {
    super.componentDidMount();
    void this.dispatch(customerList.getCustomerTagNumber());
    void this.getTags({
      codes: `${types},${industries}`,
      // The callback gets the options grouped by code and changes the arrays in place, so that 全部
      // comes first in each. The entry carries its text both as label and as TagName.
      callback: tags => {
        for (const options of Object.values(tags)) options.unshift({ ...all, TagName: all.label } as never);
      },
    });
  }

  /** A visit may have been made. */
  protected override onReturn(): void {
    // The cards tell how long ago the last visit was, which a visit made on a page above would
    // change.
    void this.backRefreshList();
  }

  override getFilters(): readonly FilterEntry<keyof CustomerListState>[] {
    // The first and the last filter name a code whose options are loaded on mounting. The two
    // between them bring fixed options, and their values true and false are real choices,
    // different from the undefined of 全部.
    return [
      { title: '客户类型', attr: 'selectedCustomerType', code: types },
      {
        title: '入驻状态',
        attr: 'selectedVirtualRegister',
        dataSource: [all, { label: '实地入驻', value: true }, { label: '虚拟注册', value: false }],
      },
      {
        title: '客户状态',
        attr: 'selectedCustomerSubStatus',
        dataSource: [
          all,
          ...[ParkStatus.InPark, ParkStatus.OutPark].map(value => ({ label: parkStatusText(value), value })),
        ],
      },
      { title: '所属产业', attr: 'selectedIndustryCategoryValue', code: industries },
    ];
  }

  /**
   * Each tab takes its ID from TagValue, and that ID becomes tabTag when the tab is chosen. Rows
   * without a TagName are dropped first, because the shortening of the name needs a text: 规上企业
   * becomes 规上. An empty StageTabs is handed to renderPart as the alternative to the filled one.
   */
  override renderHeadBody(): ReactNode {
    return (
      <>
        {this.renderSearch({ placeholder: '请输入客户名称' })}
        {this.renderPart(
          'customerTagNumber',
          tags => (
            <StageTabs
              stages={rowsWith('TagName', tags).map(({ TagName, TagValue, Count }) => ({
                ID: TagValue,
                CatalogueName: TagName.replace('企业', ''),
                Count,
              }))}
              chosen={this.getState('tabTag')}
              onChoose={tabTag => void this.inputSearchWithCur({ tabTag })}
            />
          ),
          <StageTabs />,
        )}
      </>
    );
  }

  /**
   * A record without TQCustomer gives no card. The name falls back to an empty text, so that the
   * addresses below are built from a text even if the customer has none.
   */
  override renderItemsContent({ TQCustomer, Settled }: CompanyCustomer): ReactNode {
    if (!TQCustomer) return null;
    const { ID, CustomerName = '', CustomerType: type, LastVisitDate, IndustryCategory } = TQCustomer;
    const isEnterprise = type === CustomerType.Enterprise;
    const name = pathPart(CustomerName);
    // The page for customers other than enterprises reads the name from the search part of its
    // address, so it is passed along there.
    const open = () =>
      this.goTo(isEnterprise ? `details/${ID}` : `personalDetail/${ID}?${toSearchParams({ CustomerName })}`);
    // Both actions lead to pages about visits and are offered for enterprises only; other
    // customers get an empty list.
    const actions = isEnterprise
      ? [
          { key: 'register', text: '登记走访', path: `interviewRegister/0/${ID}/${name}`, color: 'primary' },
          { key: 'plan', text: '创建计划', path: `interadd/${ID}`, color: 'weak' },
        ]
      : [];
    return (
      <SwipeAction
        className="card customer"
        rightActions={actions.map(({ path, ...action }) => ({ ...action, onClick: () => this.goTo(path) }))}
      >
        <Tap onClick={open}>
          <h2 className="title">
            <span>
              <i className={`customer-type type-${type}`}>{typeMarks[type!] ?? '个'}</i>
              {CustomerName}
            </span>
            <Fact icon={footprints} className="soft">
              {LastVisitDate ? elapsedTimeText(LastVisitDate) : '暂无记录'}
            </Fact>
          </h2>
          <Figures
            figures={[
              { label: '引进日期', value: formatDate(Settled?.MerchantDate) || none },
              { label: '所属产业', value: IndustryCategory || none },
              { label: '客户状态', value: parkStatusText(Settled?.SubStatus) },
            ]}
          />
        </Tap>
      </SwipeAction>
    );
  }
}

export const Page = connectPage(CustomerListPage);
