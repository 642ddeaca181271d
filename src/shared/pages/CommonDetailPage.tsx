import type { ReactNode } from 'react';
import { type DetailSection, DetailSections } from '@/components/DetailSections';
import { ReadOnlyRow } from '@/components/FormRow';
import { ModelPage } from './ModelPage';

interface DetailState {
  option?: readonly DetailSection[];
}

/**
 * Shows one record as titled rows. Its model loads the record and puts the sections into `option`; or the page
 * makes them itself:
 *
 *     override renderBody() {
 *       const goods = this.getState('goods');
 *       if (!goods) return null;
 *       return this.renderCommonDetail([
 *         {
 *           title: '物品信息',
 *           data: [
 *             { label: '物品名称', value: goods.GoodsName },
 *             { label: '物品图片', picProps: { tableName: 'Q7415Goods', tableId: goods.GoodsID, customType: 0 } },
 *           ],
 *         },
 *       ]);
 *     }
 *
 * Pictures and files are listed when the page calls `loadAttach`.
 */
export class CommonDetailPage<S extends object = Record<string, unknown>, P = {}, O = {}> extends ModelPage<
  S & DetailState,
  P,
  O
> {
  /** Each page shows the record that it was opened for. What the page before stored for it is named here. */
  static ownState?: readonly string[] = [];

  id?: string = this.props.match?.params.id;

  renderCommonDetail(sections?: readonly DetailSection[]): ReactNode {
    return <DetailSections sections={sections} />;
  }

  /** A row among the page's own blocks. */
  rednerItem({ title, value }: { title: ReactNode; value?: ReactNode }): ReactNode {
    return <ReadOnlyRow label={title}>{value}</ReadOnlyRow>;
  }

  override renderBody(): ReactNode {
    return this.renderCommonDetail(this.getState('option') as DetailState['option']);
  }
}
