import { type ReactNode, useState } from 'react';
import type { GoodsLine } from '@/api/stock/records';
import type { ProcessItemType } from '@/api/workorder/records';
import { GoodsRow } from '@/components/GoodsRow';
import { Tap } from '@/components/Tap';
import { GoodsDetailPopup } from './GoodsDetailPopup';
import './GoodsCard.css';

interface GoodsCardProps {
  title?: string;
  /** The kind of the document. */
  type: ProcessItemType;
  lines?: readonly GoodsLine[];
  /** What a row says in place of the name, and below it. */
  nameOf?: (line: GoodsLine) => ReactNode;
  notesOf?: (line: GoodsLine) => ReactNode[];
  /** Stands below the rows. */
  children?: ReactNode;
}

/** The goods of a document, each with a link to all that is known about it. */
export function GoodsCard({
  title = '物品明细',
  type,
  lines = [],
  nameOf,
  notesOf,
  children,
}: GoodsCardProps) {
  const [shown, setShown] = useState<GoodsLine>();
  const [isOpen, setOpen] = useState(false);
  const open = (line: GoodsLine) => {
    setShown(line);
    setOpen(true);
  };
  return (
    <section className="card">
      <h2 className="title">{title}</h2>
      {lines.map((line, index) => (
        <GoodsRow key={index} goods={line} name={nameOf?.(line)} notes={notesOf?.(line)}>
          <Tap className="link" onClick={() => open(line)}>
            查看
          </Tap>
        </GoodsRow>
      ))}
      {children}
      <GoodsDetailPopup show={isOpen} close={() => setOpen(false)} data={shown} type={type} />
    </section>
  );
}
