import type { ReactNode } from 'react';
import type { FormControl } from '@/api/flowstate/records';
import type { RequisitionSnapshot } from '@/api/stock/records';
import type { VisitorEntry } from '@/api/visitors/records';
import { PersonPhoto } from '@/components/PersonPhoto';
import { Tap } from '@/components/Tap';
import { ZoomImage } from '@/components/ZoomImage';
import type { TemplateItem } from '@/forms/template';
import { joinNonEmpty } from '@/framework/utils/texts';

/* Some requests keep their lines as JSON behind a control, with more than the cells of their sub-table hold. */

const goodsCode = 'TQWorkOrder_wuply_GoodsName';
const visitorsCode = 'TQWorkOrder_Subject';

/** By the title of the sub-table. */
const keepers: Record<string, string | undefined> = { 领用物品: goodsCode, 访客信息: visitorsCode };

function hiddenIn<T>(controls: readonly FormControl[], code: string): T | undefined {
  const { HidValue } = controls.find(({ ControlCode }) => ControlCode === code) ?? {};
  try {
    return JSON.parse(HidValue || 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

/** Whether a sub-table has such lines. In other forms one may only be called so. */
export function keepsLines({ title, children }: TemplateItem, controls: readonly FormControl[]): boolean {
  const keeper = keepers[title];
  const isColumn = children.some(({ code }) => code === keeper);
  return !!keeper && (isColumn || typeof hiddenIn(controls, keeper) === 'object');
}

interface ListProps {
  controls: readonly FormControl[];
}

const List = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="card">
    <h2 className="title">{title}</h2>
    {children}
  </section>
);

/** The goods that somebody asks for. */
export function RequisitionItems({ controls }: ListProps) {
  const snapshot = hiddenIn<RequisitionSnapshot>(controls, goodsCode);
  return (
    <List title="领用物品">
      {snapshot?.selectItems?.map(({ ID, Picture, GoodsName, GoodsModel, GoodsUnit, WareHouse, num }) => (
        <div key={ID} className="record">
          <ZoomImage src={Picture} />
          <div className="lines">
            <p>
              {GoodsName} * {num}
            </p>
            <p className="soft">
              {GoodsModel === '-' ? '无规格' : GoodsModel}（<b>{GoodsUnit}</b>）
            </p>
            <p className="soft">{WareHouse}</p>
          </div>
        </div>
      ))}
    </List>
  );
}

/** The visitors of an invitation or an application. */
export function Visitors({ controls, open }: ListProps & { open: (visitor: VisitorEntry) => void }) {
  // A plain ID reads as a number.
  const found = hiddenIn<VisitorEntry[] | number>(controls, visitorsCode);
  const visitors = Array.isArray(found) ? found : [];
  return (
    <List title="访客信息">
      {visitors.map((visitor, index) => (
        <div key={index} className="record">
          <PersonPhoto src={visitor.url} name={visitor.Name} />
          <Tap className="lines" onClick={() => open(visitor)}>
            <p>{joinNonEmpty([visitor.Name, visitor.Company], '｜')}</p>
            <p className="soft">{visitor.Mobile}</p>
          </Tap>
        </div>
      ))}
    </List>
  );
}
