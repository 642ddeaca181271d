import type { ReactNode } from 'react';
import { ChoiceRow } from '@/components/ChoiceRow';
import type { Id } from '@/framework/http/HttpService';
import type { ListState } from '@/framework/pagedList';
import { SearchListPage } from '../pages/SearchListPage';

export interface ChooserState<T> extends ListState<T> {
  /** What has been chosen. */
  dataItem?: T;
}

/** A list from which one record is chosen. Every letter searches anew. */
export abstract class Chooser<T extends object, P = {}> extends SearchListPage<ChooserState<T>, P> {
  static ownState: readonly string[] = [];
  override searchDelay = 0;
  protected abstract readonly searchText: string;

  /** Which record a row is about, and what it is called. */
  protected abstract named(row: T): { ID: Id; name?: string };

  override renderItemsContent(row: T): ReactNode {
    const chosen = this.getState('dataItem') as T | undefined;
    const { ID, name } = this.named(row);
    return (
      <ChoiceRow
        type="radio"
        isChosen={!!chosen && this.named(chosen).ID === ID}
        onChoose={() => this.inputAt({ dataItem: row })}
      >
        {name}
      </ChoiceRow>
    );
  }
}
