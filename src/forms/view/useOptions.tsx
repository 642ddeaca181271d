import { InfiniteScroll } from 'antd-mobile';
import { type ReactNode, useEffect, useState } from 'react';
import type { ControlOption } from '@/api/flowstate/records';
import { Failed, NoData, Retry } from '@/framework/frame/NoData';
import { getEventDataSoure } from '../choices';
import type { FormHost } from '../FormHost';
import { type LoadedList, listOf, longerList } from '../loads';
import type { OpenForm } from '../OpenForm';
import { requestOf } from '../triggers';
import type { Choosing } from './useForm';

export const loadingNote = <p className="list-footer soft">加载中...</p>;
export const failedNote = (retry: () => void) => <Failed what="选项没有加载出来" retry={retry} />;

interface Options {
  options: ControlOption[];
  /** Stands in place of the options while there are none. */
  note?: ReactNode;
  /** Loads the next ones, if others follow. */
  more?: () => Promise<void>;
  /** All of them, however many pages are still to come. */
  all: () => Promise<ControlOption[]>;
}

/** Loads the next options when somebody has scrolled near it. */
export const MoreOptions = ({ more }: Pick<Options, 'more'>) =>
  more && (
    <InfiniteScroll loadMore={more} hasMore>
      {(_, hasFailed, retry) => (hasFailed ? <Retry onRetry={retry} /> : loadingNote)}
    </InfiniteScroll>
  );

interface Answer {
  request?: string;
  list?: LoadedList;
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
    listOf(form, host, JSON.parse(request)).then(
      list => take({ list }),
      () => take({ hasFailed: true }),
    );
    return () => {
      isCurrent = false;
    };
  }, [form, request, attempt]);

  const { list, hasFailed } = answer.request === request ? answer : {};
  const optionsIn = (rows: unknown[] = []) => {
    const found = trigger ? getEventDataSoure(trigger, rows) : [];
    // A search that finds nothing has no other list to show.
    return found.length || key ? found : item.options;
  };
  const lengthen = async (held: LoadedList) => {
    const longer = await longerList(form, host, JSON.parse(request!), held);
    setAnswer(current => (current.request === request ? { request, list: longer } : current));
    return longer;
  };
  const all = async () => {
    let whole = list;
    while (whole?.hasMore) whole = await lengthen(whole);
    return optionsIn(whole?.rows);
  };
  if (request && hasFailed) return { options: [], all, note: failedNote(() => setAttempt(attempt + 1)) };
  if (request && !list) return { options: [], all, note: loadingNote };
  const options = optionsIn(list?.rows);
  const more = list?.hasMore ? async () => void (await lengthen(list)) : undefined;
  return { options, more, all, note: options.length ? undefined : <NoData /> };
}
