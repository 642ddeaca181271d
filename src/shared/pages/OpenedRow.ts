import { isSame } from '@/framework/utils/isSame';
import { countHandled } from '../counters';

/** The row whose record was opened last. What has been handled leaves its list at once: the new rows may take their time. */
export class OpenedRow {
  private row: unknown;
  private handled = 0;

  /** Call it before any page is opened over the list; without a row where it is no record of the list. */
  note(row?: unknown): void {
    this.row = row;
    this.handled = countHandled();
  }

  /** What stays in the list, if the row has been handled. */
  others<R>(rows?: readonly R[]): R[] | undefined {
    if (!this.row || this.handled === countHandled()) return undefined;
    // The list may have been loaded anew since it was opened.
    return rows?.filter(row => !isSame(row, this.row));
  }
}
