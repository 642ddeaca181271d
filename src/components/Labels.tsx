import type { ReactNode } from 'react';
import './Labels.css';

/** What something is marked with, side by side. Marks that are missing leave no gap. */
export const Labels = ({ labels }: { labels: readonly ReactNode[] }) => (
  <div className="labels">
    {labels.map(
      (label, index) =>
        label && (
          <span key={index} className="state-style orderstatus7">
            {label}
          </span>
        ),
    )}
  </div>
);
