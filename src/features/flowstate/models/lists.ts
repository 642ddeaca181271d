import { CustomControllerService, type SourceRequest } from '@/api/flowstate/services';
import { tagService } from '@/api/shared/services';
import type { PagedResult } from '@/framework/http/HttpService';
import type { EffectTools } from '@/framework/models';

/** Some lists come in pages, an empty one maybe without its rows; some hold only one row, without a list around it. */
function rowsIn(answer: unknown): unknown[] {
  if (answer === undefined || answer === '') return [];
  const { Items, CurrentPage } = answer as Partial<PagedResult>;
  return [Items ?? (CurrentPage === undefined ? answer : [])].flat();
}

/**
 * The lists that the fields of a form are filled from. They answer the rows; whoever asked knows the field. `run` has
 * the server run the command behind a data source.
 */
export const listEffects = (run: (source: SourceRequest) => Promise<unknown>) => ({
  getTag: ({ data }: { data: string }, { call }: EffectTools) => call(tagService.getTagByTagClass, data),

  getCustom: async (
    { data, controlName, url }: { data?: object; controlName: string; url: string },
    { call }: EffectTools,
  ) => rowsIn(await call(() => new CustomControllerService(controlName).getCustom(url, data))),

  execSql: async ({ data }: { data: SourceRequest }, { call }: EffectTools) => rowsIn(await call(run, data)),
});

export type ListEffects = ReturnType<typeof listEffects>;
