import { type ReactNode, useEffect, useState } from 'react';
import type { ControlOption } from '@/api/flowstate/records';
import { Failed, NoData } from '@/framework/frame/NoData';
import { getEventDataSoure } from '../choices';
import type { FormHost } from '../FormHost';
import { rowsOf } from '../loads';
import type { OpenForm } from '../OpenForm';
import { requestOf } from '../triggers';
import type { Choosing } from './useForm';

export const loadingNote = <p className="list-footer soft">加载中...</p>;
export const failedNote = (retry: () => void) => <Failed what="选项没有加载出来" retry={retry} />;

interface Options {
  options: ControlOption[];
  /** Stands in place of the options while there are none. */
  note?: ReactNode;
}

interface Answer {
  request?: string;
  rows?: unknown[];
  hasFailed?: boolean;
}

/** The options of a field. They begin empty, belong to the field alone, and only the newest search counts. */
export function useOptions(form: OpenForm, host: FormHost, choosing: Choosing, key = ''): Options {
  const { code, item, trigger } = choosing;
  const [answer, setAnswer] = useState<Answer>({});
  const [attempt, setAttempt] = useState(0);
  const asked = trigger && requestOf(form, code, trigger, key);
  const request = asked && !('missing' in asked) ? JSON.stringify(asked) : undefined;

  useEffect(() => {
    if (!request) return;
    let isCurrent = true;
    const take = (result: Answer) => isCurrent && setAnswer({ request, ...result });
    setAnswer({});
    rowsOf(form, host, JSON.parse(request)).then(
      rows => take({ rows }),
      () => take({ hasFailed: true }),
    );
    return () => {
      isCurrent = false;
    };
  }, [form, request, attempt]);

  const { rows, hasFailed } = answer.request === request ? answer : {};
  const found = trigger && rows ? getEventDataSoure(trigger, rows) : [];
  // A search that finds nothing has no other list to show.
  const options = found.length || key ? found : item.options;
  if (request && hasFailed) return { options: [], note: failedNote(() => setAttempt(attempt + 1)) };
  if (request && !rows) return { options: [], note: loadingNote };
  return { options, note: options.length ? undefined : <NoData /> };
}
