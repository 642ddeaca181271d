import { type ReactNode, useState } from 'react';
import './ScannedCard.css';

/** The card that is being read, and how that stands. Another one may be taken while it is on show. */
export function ScannedCard({ children }: { children: ReactNode }) {
  const [picture] = useState(() => localStorage.getItem('scanImg'));
  return (
    <>
      {picture && <img className="card-picture" src={picture} alt="名片" />}
      {children}
    </>
  );
}

export const readingCard = <p className="list-footer soft">正在识别名片...</p>;
