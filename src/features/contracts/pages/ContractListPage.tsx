/*
 * Lists contracts page by page, narrowed by kind, by stage and by the conditions of a sidebar. The
 * chosen kind and stage live in the model's state, and the title, the filters, the tabs and the
 * rows read them from there. Choosing either one writes it back through inputSearchWithCur. The
 * statistics are a separate request for each kind, so a change of kind has to start both. Sales
 * rows show a batch and its deadline, the other kinds a start and an end, and a tap on a row leads
 * to the contract's details.
 */
import building from '@tabler/icons/outline/building.svg?raw';
import calendar from '@tabler/icons/outline/calendar.svg?raw';
import type { ReactNode } from 'react';
import {
  type Contract,
  type ContractListItem,
  ContractStage,
  contractStageClass,
  MainContractType,
  mainContractTypeOptions,
} from '@/api/contracts/records';
import { contractSubStatusTag } from '@/components/contractSubStatusTag';
import { Fact } from '@/components/Fact';
import { TitleMenu } from '@/components/HeaderMenu';
import { RecordRow } from '@/components/RecordRow';
import { StageTabs } from '@/components/StageTabs';
import { connectPage } from '@/framework/connectPage';
import { daysUntil, formatDate } from '@/framework/utils/dates';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { conditionNames, filtersOf, tickedStatuses } from '../conditions';
import { type ContractListState, contractList } from '../models/contractList';
import { monthsWithinText } from '../monthsWithinText';

const { Due, Running } = ContractStage;

/** Red once it has passed, brown in the last month. */
const endClass = (days: number, later: string) => (days < 0 ? 'color-red' : days <= 30 ? 'orange1' : later);

/** The contracts of one kind, by how far they have come. */
export class ContractListPage extends FilterListPage<ContractListState> {
  static override namespace = contractList.namespace;
  static ownState = [];
  override searchDelay = 0;
  /**
   * Each condition name becomes a key that holds undefined. Merged into the state this clears the
   * conditions, where an empty object would change nothing.
   */
  override sliderResetData = Object.fromEntries(conditionNames.map(name => [name, undefined]));

  private get catalogue(): MainContractType {
    return this.getState('catalogueId');
  }

  private get isSales(): boolean {
    return this.catalogue === MainContractType.SALESCONTRACT;
  }

  override componentDidMount(): void {
    super.componentDidMount();
    // The statistics depend on the kind and are asked for again in chooseCatalogue. The pay months
    // take no kind, so this one request is enough for them. Neither call waits for the other.
    void this.dispatch(contractList.getStatisticsByCatalogue(this.catalogue));
    void this.dispatch(contractList.getPayMonths());
  }

  private chooseCatalogue(catalogueId: MainContractType): void {
    const stage = this.getState('contractStageValue');
    // Sales contracts have no Due stage here. Going from Due to sales lands on Running, while
    // going from Due to another kind keeps Due, and a stage that is not set stays unset.
    const isWithoutEnd = catalogueId === MainContractType.SALESCONTRACT && stage === Due;
    void this.inputSearchWithCur({ catalogueId, contractStageValue: isWithoutEnd ? Running : stage });
    // The new kind is passed on directly, so this request does not depend on whether the search
    // above has already changed the state.
    void this.dispatch(contractList.getStatisticsByCatalogue(catalogueId));
  }

  private chooseStage(contractStageValue?: ContractStage): void {
    // Due and Running drop the ticked statuses. For other stages the spread of false adds no key,
    // so contractTabChose is left out of the change and not overwritten with undefined.
    const isOfOneStatus = contractStageValue === Due || contractStageValue === Running;
    void this.inputSearchWithCur({
      contractStageValue,
      ...(isOfOneStatus && { contractTabChose: undefined }),
    });
  }

  /** Ticked statuses lie in several stages. */
  override sidebarOk(): void {
    // Without a ticked status the chosen stage is kept. With one it is cleared before the base
    // method runs, which would otherwise confirm the sidebar with the old stage still set.
    const isTicked = tickedStatuses(this.catalogue, this.getState('contractTabChose')).length > 0;
    if (isTicked) this.inputData({ contractStageValue: undefined });
    super.sidebarOk();
  }

  override getFilters(): readonly FilterEntry<keyof ContractListState>[] {
    // Worked out from the current kind on each call, so the filters change together with it.
    return filtersOf(this.catalogue);
  }

  override renderHeaderContent(): ReactNode {
    // The kind in the state must be one of the options, since destructuring a failed find would
    // throw.
    const { label } = mainContractTypeOptions.find(({ value }) => value === this.catalogue)!;
    // The number belongs to the rows: without them it is still to come.
    const total = this.getState('Items') && `(${this.getState('TotalItems') ?? 0})`;
    // With one row loaded the title reads 租赁合同(1), and before the rows arrive it is the bare
    // label. The chosen label stays without the number.
    return (
      <TitleMenu
        title={label + (total ?? '')}
        chosen={label}
        options={mainContractTypeOptions}
        onChoose={({ value }) => this.chooseCatalogue(value)}
      />
    );
  }

  override renderHeadBody(): ReactNode {
    const isRent = this.catalogue === MainContractType.RENTCONTRACT;
    return (
      <>
        {this.renderSearch({
          placeholder: `请输入${isRent ? '物业位置 | ' : ''}客户名称 | 房间号 | 经办人`,
          maxLength: 8,
        })}
        {this.renderPart(
          'contractCatalogue',
          stages => (
            <StageTabs
              stages={stages}
              classOf={contractStageClass}
              chosen={this.getState('contractStageValue')}
              onChoose={stage => this.chooseStage(stage)}
            />
          ),
          <StageTabs />,
        )}
      </>
    );
  }

  /**
   * Outside Due the mark is the tag of the sub-status. In Due it tells the time left: -3 days give
   * a red 已逾期, 20 days a brown text from monthsWithinText, and 45 days the same kind of text in
   * gray9.
   */
  private renderMark({ SubStatus }: Contract, days?: number): ReactNode {
    if (this.getState('contractStageValue') !== Due) return contractSubStatusTag(SubStatus);
    // Missing days and 0 both leave the mark out, so monthsWithinText is called with positive
    // numbers only.
    if (!days) return null;
    return (
      <span className={endClass(days, 'gray9')}>[ {days < 0 ? '已逾期' : monthsWithinText(days)} ]</span>
    );
  }

  /**
   * The count and its colour belong to the Due stage: -2 days print a red (-2天), 45 days a plain
   * (45天). Days falls back to 0, so the count never prints undefined.
   */
  private renderTerm({ Contract: { StartDate, EndDate }, Days = 0 }: ContractListItem): ReactNode {
    const isDue = this.getState('contractStageValue') === Due;
    return (
      <Fact icon={calendar} className="term">
        <span>{formatDate(StartDate)} ~</span>{' '}
        <span className={isDue ? endClass(Days, '') : undefined}>
          {formatDate(EndDate)}
          {isDue && ` (${Days}天)`}
        </span>
      </Fact>
    );
  }

  /**
   * The empty default lets a row without a Receviable through, which then ends at the null below.
   */
  private renderBatch({ Receviable: { ChargingMonth, FeeDeadlineDate } = {} }: ContractListItem): ReactNode {
    if (!ChargingMonth && !FeeDeadlineDate) return null;
    // The double negation matters because React prints a bare 0 but skips false. Month 0 with a
    // deadline shows the date alone, and month 3 puts 第3批次 in front of it.
    return (
      <Fact icon={calendar} className="term">
        {!!ChargingMonth && `第${ChargingMonth}批次 `}
        {FeeDeadlineDate && (
          <>
            <span className="orange1">{formatDate(FeeDeadlineDate)}</span>{' '}
            <span className="color-red">({daysUntil(FeeDeadlineDate)}天)</span>
          </>
        )}
      </Fact>
    );
  }

  override renderItemsContent(row: ContractListItem): ReactNode {
    const { Contract: contract, Receviable, Days } = row;
    // False for the other kinds and undefined for a sale without a deadline. Both lead to an empty
    // query.
    const deadline = this.isSales && Receviable?.FeeDeadlineDate;
    // A sale due on 2026-10-10 opens its details with ?FeeDeadlineDate=2026-10-10, which carries
    // the deadline of the tapped row along with the contract's ID.
    const query = deadline ? `?FeeDeadlineDate=${formatDate(deadline)}` : '';
    return (
      <RecordRow
        className="card"
        lines={[
          {
            value: (
              <>
                {this.renderMark(contract, Days)} <strong>{contract.CustomerName}</strong>
              </>
            ),
            look: 'headline',
            isCut: true,
          },
          {
            value: (
              <Fact icon={building} isCut>
                {contract.RoomFullNames}
              </Fact>
            ),
          },
          { value: this.isSales ? this.renderBatch(row) : this.renderTerm(row) },
        ]}
        onClick={() => this.goTo(`contractdetails/${contract.ID}${query}`)}
      />
    );
  }
}

export const Page = connectPage(ContractListPage);
