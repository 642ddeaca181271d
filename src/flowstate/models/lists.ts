import {
  CustomControllerService,
  type SourceRequest,
  stateFlowProcessService,
} from '@/api/flowstate/services';
import { tagService } from '@/api/shared/services';
import type { EffectTools } from '@/framework/models';

/** Some lists come in pages, and some hold only one row, without a list around it. */
const rowsIn = (answer: unknown): unknown[] => {
  const rows = (answer as { Items?: unknown[] } | undefined)?.Items ?? answer;
  return rows === undefined || rows === '' ? [] : [rows].flat();
};

/** The lists that the fields of a form are filled from. They answer the rows; whoever asked knows the field. */
export const listEffects = {
  getTag: ({ data }: { data: string }, { call }: EffectTools) => call(tagService.getTagByTagClass, data),

  getCustom: async (
    { data, controlName, url }: { data?: object; controlName: string; url: string },
    { call }: EffectTools,
  ) => rowsIn(await call(() => new CustomControllerService(controlName).getCustom(url, data))),

  execSql: async ({ data }: { data: SourceRequest }, { call }: EffectTools) =>
    rowsIn(await call(stateFlowProcessService.execSql, data)),
};
