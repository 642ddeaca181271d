/*
 * Lists steps in the order given, each with its time and lines, in a card with a title. Without
 * steps the result is false, which React draws as nothing, so the title goes too. A line that is
 * null or an empty text gets no paragraph.
 */
import check from '@tabler/icons/outline/check.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';

export interface LogStep {
  time: string;
  /** Who and what, then the remark. */
  lines: readonly ReactNode[];
}

/** What happened to a record, step by step. */
export const StepLog = ({ title, steps }: { title: string; steps: readonly LogStep[] }) =>
  steps.length > 0 && (
    <section className="card">
      <h2 className="title">{title}</h2>
      <ol className="log">
        {steps.map(({ time, lines }, index) => (
          <li key={index}>
            <Icon svg={check} />
            <p className="soft">{time}</p>
            {lines.map((line, row) => line && <p key={row}>{line}</p>)}
          </li>
        ))}
      </ol>
    </section>
  );
