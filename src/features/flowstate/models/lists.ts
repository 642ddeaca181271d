import { CustomControllerService, type SourceRequest } from '@/api/flowstate/services';
import { tagService } from '@/api/shared/services';
import type { ListPage } from '@/forms/FormHost';
import type { PagedResult } from '@/framework/http/HttpService';
import type { EffectTools } from '@/framework/models';
import { countPages } from '@/framework/pagedList';

const whole = (rows: unknown[]): ListPage => ({ rows, hasMore: false });

/** Some lists come in pages, an empty one maybe without its rows; some hold only one row, without a list around it. */
function pageIn(answer: unknown, page: number): ListPage {
  if (answer === undefined || answer === '') return whole([]);
  const { Items, CurrentPage = 1, ItemsPerPage } = answer as PagedResult;
  if (!Items) return whole('CurrentPage' in Object(answer) ? [] : [answer].flat());
  // A server that knows no pages answers the first one again.
  if (CurrentPage !== page) return whole([]);
  const size = ItemsPerPage || Items.length;
  const { TotalPages } = countPages(answer as PagedResult, Items.length, size, size);
  return { rows: Items, hasMore: Items.length > 0 && page < TotalPages };
}

/** The first page is asked for without a number. */
const pageNamed = (page: number) => (page > 1 ? { PageIndex: page } : undefined);

/**
 * The lists that the fields of a form are filled from. They answer the rows of a page; whoever asked knows the field.
 * `run` has the server run the command behind a data source.
 */
export const listEffects = (run: (source: SourceRequest) => Promise<unknown>) => ({
  getTag: async ({ data }: { data: string }, { call }: EffectTools) =>
    whole(await call(tagService.getTagByTagClass, data)),

  getCustom: async (
    { data, controlName, url, page = 1 }: { data?: object; controlName: string; url: string; page?: number },
    { call }: EffectTools,
  ) => {
    const named = pageNamed(page);
    const query = named ? { ...data, ...named } : data;
    return pageIn(await call(() => new CustomControllerService(controlName).getCustom(url, query)), page);
  },

  execSql: async ({ data, page = 1 }: { data: SourceRequest; page?: number }, { call }: EffectTools) =>
    pageIn(await call(run, { ...data, ...pageNamed(page) }), page),
});

export type ListEffects = ReturnType<typeof listEffects>;
