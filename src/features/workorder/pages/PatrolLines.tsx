/*
 * Draws a section for each line of a patrol: its name and status, the texts that timesOf derives
 * from it, and a row for each point result. A row gets a tap handler only while its Status is
 * truthy, so a point without one can't be opened.
 */
import type { PatrolLineRecord } from '@/api/workorder/records';
import { ResultRow } from '@/components/ResultRow';
import { timesOf } from '../patrol';
import './PatrolLines.css';

interface PatrolLinesProps {
  lines: readonly PatrolLineRecord[];
  /**
   * Gets the ID of the point result that was tapped.
   */
  onOpen: (pointID: number) => void;
}

/** The lines of a patrol: how long they take, and what was found at their points. */
export const PatrolLines = ({ lines, onOpen }: PatrolLinesProps) =>
  lines.map(line => (
    <section key={line.ID} className="adm-list">
      <h2 className="adm-list-header">
        {line.LineName} - {line.ExecStatus}
      </h2>
      <p className="line-times soft">
        {timesOf(line).map(({ text, value }) => (
          <span key={text}>
            {text}
            {value}
          </span>
        ))}
      </p>
      {line.PointResults.map(({ ID, PointName, Status }) => (
        <ResultRow key={ID} status={Status} onTap={Status ? () => onOpen(ID) : undefined}>
          {PointName}
        </ResultRow>
      ))}
    </section>
  ));
