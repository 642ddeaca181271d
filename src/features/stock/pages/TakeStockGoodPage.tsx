/*
 * Lists the goods of one count of a warehouse, with a search and a filter by shelf, and shows a
 * single line in a popup. The address says which count and which warehouse; mounting copies both
 * into the state and then starts the list. The popup is steered by `showGood` and `goodDetail` in
 * that same state.
 */
import type { ReactNode } from 'react';
import type { GoodsLine } from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import { GoodsRow, modelAndUnit } from '@/components/GoodsRow';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { type TakeStockGoodState, takeStockGood } from '../models/takeStockGood';
import { GoodsDetailPopup } from './GoodsDetailPopup';

export class TakeStockGoodPage extends FilterListPage<TakeStockGoodState> {
  static override namespace = takeStockGood.namespace;
  static ownState = [];
  override headerContent = '盘点物料';
  /**
   * Resetting the filters clears the shelf alone; the count and the warehouse come from the
   * address and have to stay.
   */
  override sliderResetData = { ShelfCode: undefined };

  override componentDidMount(): void {
    // Goes before `initPage`, so that the IDs in the state are those of this address, not of a
    // count opened earlier.
    this.inputData({
      TakeStockID: this.getSearchParam('TakeStockID'),
      HouseID: this.getSearchParam('HouseID'),
    });
    void this.dispatch(takeStockGood.initPage());
  }

  override getFilters(): FilterEntry<keyof TakeStockGoodState>[] {
    return [{ title: '所属货架', attr: 'ShelfCode', code: 'shelves' }];
  }

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '物品名称 | 型号' });
  }

  override renderItemsContent(line: GoodsLine): ReactNode {
    return (
      <GoodsRow goods={line} notes={[modelAndUnit(line), `本次盘点数量：${line.TakeNum ?? ''}`]}>
        <Tap className="link" onClick={() => this.inputData({ goodDetail: line, showGood: true })}>
          查看
        </Tap>
      </GoodsRow>
    );
  }

  /**
   * The popup stands beside the list, so one serves all the lines. Closing it lowers `showGood`
   * and leaves `goodDetail` as it is; the next tap replaces the line and raises the flag in one
   * step.
   */
  override render(): ReactNode {
    return (
      <>
        {super.render()}
        <GoodsDetailPopup
          show={this.getState('showGood')}
          close={() => this.inputData({ showGood: false })}
          data={this.getState('goodDetail')}
          type={ProcessItemType.kcpd}
        />
      </>
    );
  }
}

export const Page = connectPage(TakeStockGoodPage);
