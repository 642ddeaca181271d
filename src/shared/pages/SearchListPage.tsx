import { SearchBar } from 'antd-mobile';
import type { ReactNode } from 'react';
import { ListPageBase } from '@/framework/ListPageBase';
import type { Action, Answering } from '@/framework/models';
import { type ListState, listStatus } from '@/framework/pagedList';
import { OpenedRow } from './OpenedRow';
import { Sending, type Submission } from './Sending';
import type { TagOptions } from './tags';
import './tags';
import './SearchListPage.css';

/**
 * While a text is composed with an input method, its letters may still become characters, so the search waits longer.
 * It can't wait for the end of the composition: many keyboards also compose Latin words, and tell of the end only when
 * the box is left.
 */
const composingPause = 1500;

/**
 * A list with a search box. Its model has the effect `getList`, made with `pagedList`:
 * the page says what a row looks like, and nothing about how the list is loaded.
 */
export abstract class SearchListPage<
  S extends object = Record<string, unknown>,
  P = {},
  O = {},
> extends ListPageBase<S, P, O> {
  private readonly sending = new Sending(this);
  /** Milliseconds after the last letter. */
  searchDelay = 600;
  searchTimer?: ReturnType<typeof setTimeout>;
  private isComposing = false;

  /** A new visit begins at the top, however far the last one came. */
  override componentDidMount(): void {
    void this.inputSearchWithCur();
  }

  override componentWillUnmount(): void {
    this.clearSearchTimer();
  }

  /** Loads tags for pickers and filters: each list stands under its class. */
  getTags(options: TagOptions): Promise<unknown> {
    return this.dispatch('getTags', options);
  }

  /** Sends something to the server, once: see `Sending`. */
  send<R>(action: Action & Answering<R>, submission?: Submission<R>): Promise<{ answer: R } | undefined> {
    return this.sending.send(action, submission);
  }

  getList(data?: Record<string, unknown>): Promise<unknown> {
    return this.dispatch('getList', data);
  }

  inputSearch(data: Partial<S> | ListState, page?: { PageIndex: number }): Promise<unknown> {
    this.inputAt({ ...data });
    return this.getList(page);
  }

  /** Searches from page 1, with changed filters. */
  inputSearchWithCur(data: Partial<S> | ListState = {}): Promise<unknown> {
    return this.inputSearch(data, { PageIndex: 1 });
  }

  searchKeyChange = (text: string): void => {
    this.clearSearchTimer();
    const delay = this.isComposing ? composingPause : this.searchDelay;
    this.searchTimer = setTimeout(() => {
      this.searchTimer = undefined;
      void this.inputSearchWithCur({ Key: text });
    }, delay);
  };

  clearSearchTimer(): void {
    clearTimeout(this.searchTimer);
    this.searchTimer = undefined;
  }

  renderSearch({
    placeholder,
    className = 'gray-search',
    maxLength,
  }: {
    placeholder?: string;
    className?: string;
    maxLength?: number;
  } = {}): ReactNode {
    // The text that the rows were found with may come from the last visit.
    const text = this.stateAt('Key') as string | undefined;
    return (
      <SearchBar
        {...{ placeholder, className, maxLength }}
        defaultValue={text}
        onChange={this.searchKeyChange}
        // A box that was closed while a text was being composed never got `compositionEnd`.
        onFocus={() => {
          this.isComposing = false;
        }}
        onCompositionStart={() => {
          this.isComposing = true;
        }}
        onCompositionEnd={({ currentTarget }) => {
          this.isComposing = false;
          // Without a timer, the search for this text has already begun.
          if (this.searchTimer) this.searchKeyChange(currentTarget.value);
        }}
      />
    );
  }

  /** Asks for the next page, unless the list is being loaded already. */
  onEndReached(): void {
    const current = this.getState('CurrentPage') ?? 0;
    if (listStatus(this.props.state)?.isLoading || !this.getState('hasMore')) return;
    void this.getList({ PageIndex: current + 1 });
  }

  pullToRefresh(): Promise<unknown> {
    return this.inputSearchWithCur();
  }

  private readonly opened = new OpenedRow();

  /** Opens the record of a row that leaves the list once it has been handled. */
  protected openWaiting(row: unknown, route: string): void {
    this.opened.note(row);
    this.goTo(route);
  }

  /** Loads anew what is held, when the user comes back from a page that may have changed rows. */
  backRefreshList(): Promise<unknown> {
    const Items = this.opened.others(this.getRows());
    if (Items) this.inputAt({ Items });
    return this.getList();
  }
}
