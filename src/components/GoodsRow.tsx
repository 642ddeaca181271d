import type { ReactNode } from 'react';
import type { GoodsLine } from '@/api/stock/records';
import { ZoomImage } from './ZoomImage';
import './GoodsRow.css';

type Named = Partial<Pick<GoodsLine, 'GoodsName' | 'GoodsModel' | 'GoodsUnit' | 'Picture'>>;

export const modelText = ({ GoodsModel }: Named): string | undefined =>
  GoodsModel === '-' ? '无规格' : GoodsModel;

/** "DN20（个）" */
export const modelAndUnit = (goods: Named): ReactNode => (
  <>
    {modelText(goods)}
    {goods.GoodsUnit && (
      <>
        （<b>{goods.GoodsUnit}</b>）
      </>
    )}
  </>
);

interface GoodsRowProps {
  goods: Named;
  /** In place of the name alone. */
  name?: ReactNode;
  /** What stands below the name; the first line is the model and unit unless told otherwise. */
  notes?: readonly ReactNode[];
  /** Stands at the right end. */
  children?: ReactNode;
}

/** Goods in a list: a picture, what it is, and what matters about it there. */
export const GoodsRow = ({
  goods,
  name = goods.GoodsName,
  notes = [modelAndUnit(goods)],
  children,
}: GoodsRowProps) => (
  <div className="goods">
    <ZoomImage src={goods.Picture} />
    <div className="lines">
      <strong>{name}</strong>
      {notes.map((note, index) => (
        <p key={index} className={index ? undefined : 'soft'}>
          {note}
        </p>
      ))}
    </div>
    {children}
  </div>
);
