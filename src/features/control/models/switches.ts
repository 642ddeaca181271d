import { logFailure, mayHaveArrived, requireTaken } from '@/framework/http/failures';
import type { EffectTools } from '@/framework/models';
import { isSame } from '@/framework/utils/isSame';
import type { ControlState } from './locations';

interface Switched {
  ID: number;
}

interface Change<T> {
  /** The row as it is from now on. */
  row: Partial<T> & Switched;
  send: () => Promise<unknown>;
}

/**
 * Switches the equipment behind a row. The row shows its new state at once, and goes back to the old one, with the
 * reason, when the equipment doesn't follow. Rows are told apart by their ID: the list may be loaded anew meanwhile.
 */
export async function switchRow<T extends Switched>(
  { row, send }: Change<T>,
  { call, put, getState }: EffectTools<ControlState<T>>,
): Promise<boolean> {
  const { ID } = row;
  const rows = () => getState().get('Items') ?? [];
  const held = rows().find(other => other.ID === ID);
  const former = Object.fromEntries(Object.keys(row).map(name => [name, held?.[name as keyof T]]));
  const show = (isChanging: boolean, shown?: Partial<T>, failure?: string) =>
    void put({
      type: 'input',
      data: {
        changing: { ...getState().get('changing'), [ID]: isChanging ? shown : undefined },
        failures: { ...getState().get('failures'), [ID]: failure },
        Items: rows().map(other => (other.ID === ID ? { ...other, ...shown } : other)),
      },
    });
  show(true, row as Partial<T>);
  try {
    requireTaken(await call(send));
    // A list that was loaded meanwhile may still hold the former state.
    show(false, row as Partial<T>);
    return true;
  } catch (failure) {
    logFailure(failure);
    const { errmsg = '操作没有完成，请稍后再试' } = failure as { errmsg?: string };
    show(false, former as Partial<T>, `控制失败: ${errmsg}`);
    if (!mayHaveArrived(failure)) return false;
    // It may have followed all the same: nobody leaves an open door behind that is said to be closed.
    await put({ type: 'getList' });
    const now = rows().find(other => other.ID === ID);
    if (!now || !isSame({ ...now, ...row }, now)) return false;
    show(false);
    return true;
  }
}
