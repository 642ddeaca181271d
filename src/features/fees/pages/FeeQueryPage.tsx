/*
 * Finds a customer by name and opens the fees of all their contracts. Without a word the body
 * shows the history of searches; with one, the customers found and their number. A word from the
 * history goes through searchAgain(), which starts the search and renews the search box. Opening a
 * customer is what adds the current word to the history.
 */
import clock from '@tabler/icons/outline/clock.svg?raw';
import cross from '@tabler/icons/outline/x.svg?raw';
import { Fragment, type ReactNode } from 'react';
import type { CustomerSelectItem } from '@/api/fees/records';
import { LinkRow } from '@/components/LinkRow';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NoData } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type BillQueryState, billQuery } from '../models/billQuery';

/** Finds the customer whose fees are asked about. */
export class FeeQueryPage extends SearchListPage<BillQueryState> {
  static override namespace = billQuery.namespace;
  static ownState = [];
  override headerContent = '费用查询';
  override bodyClass = 'row-list';
  override showloading = false;
  override searchDelay = 0;
  /** The React key of the search box, which takes a text from outside only when it mounts. */
  private searchBox = 0;

  override componentDidMount(): void {
    void this.dispatch(billQuery.getSearchHistory());
    super.componentDidMount();
  }

  private searchAgain(Key: string): void {
    // A new key makes React drop the old box and mount another, which takes up the word chosen
    // from the history. Without this the list would change but the box would keep its old text.
    this.searchBox++;
    void this.inputSearchWithCur({ Key });
  }

  /** How many have been found: unknown until there is an answer to this very word. */
  private get count(): number | undefined {
    // With "远" answered and "远禾" typed, the two differ and the count is left out, so an old number
    // never stands beside a new word.
    const isAnswered = this.getState('listFilters')?.Key === this.getState('Key');
    return isAnswered ? this.getState('TotalItems') : undefined;
  }

  override renderHeadBody(): ReactNode {
    return (
      <>
        <Fragment key={this.searchBox}>{this.renderSearch({ placeholder: '请输入客户名称' })}</Fragment>
        {this.getState('Key') && this.count ? (
          <p className="list-found soft">
            为您搜索到 <span className="color-red">{this.count}</span> 条客户记录
          </p>
        ) : null}
      </>
    );
  }

  private renderHistory(): ReactNode {
    const history = this.getState('searchHistory');
    // The length is read without a check, so the model has to hold a list from the start, even
    // before the history is read.
    if (!history.length) return <NoData text="暂无历史记录" />;
    return (
      <section className="adm-list">
        <h2 className="adm-list-header">历史记录</h2>
        {history.map(({ key }) => (
          <div key={key} className="adm-list-item row">
            <div className="adm-list-item-content">
              <Icon svg={clock} />
              <Tap
                className="adm-list-item-content-main whole-row placeholder ellipsis"
                onClick={() => this.searchAgain(key)}
              >
                {key}
              </Tap>
              <button
                type="button"
                className="icon row-button plain"
                aria-label={`删除 ${key}`}
                onClick={() => void this.dispatch(billQuery.removeSearchHistory(key))}
              >
                <Icon svg={cross} />
              </button>
            </div>
          </div>
        ))}
      </section>
    );
  }

  override renderBody(): ReactNode {
    const Key = this.getState('Key');
    if (!Key) return this.renderHistory();
    // Set before the base method draws, so that an empty result names the word that was searched.
    this.NoDataText = `没有搜索到“${Key}”关键字`;
    return super.renderBody();
  }

  private open({ CustomerID, CustomerName, CustomerFullName }: CustomerSelectItem): void {
    // The short name comes first here, for the title of the next page, while the row in the list
    // prefers the full one. An empty string is passed over like a missing name.
    const name = encodeURIComponent(CustomerName || CustomerFullName);
    // Going on doesn't wait for the history: if the word can't be added, a toast says so and the
    // customer opens all the same.
    this.dispatch(billQuery.addSearchHistory(this.getState('Key'))).catch(() => toast.fail('添加错误'));
    this.goTo(`oweDetail/${CustomerID}/0?customerName=${name}`);
  }

  override renderItemsContent(customer: CustomerSelectItem): ReactNode {
    return (
      <LinkRow onTap={() => this.open(customer)}>
        {customer.CustomerFullName || customer.CustomerName}
      </LinkRow>
    );
  }
}

export const Page = connectPage(FeeQueryPage);
