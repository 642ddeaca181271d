import { toastError } from '@/framework/loading';
import type { Effect, EffectTools } from '@/framework/models';

/**
 * An effect that loads one part of a page, for a page whose parts come and fail each by itself. The part's entry is
 * absent until it is there and null when it could not be loaded. What it holds stays meanwhile, also after a failure.
 * `name` stands beneath the message of a failure.
 */
export const loadPart =
  (key: string, name: string, load: (tools: EffectTools) => Promise<unknown>): Effect =>
  async (_, tools) => {
    const { put, getState, isNewest } = tools;
    const held = () => getState().get(key) ?? undefined;
    const store = (part: unknown) => put({ type: 'input', data: { [key]: part } });
    store(held());
    try {
      const part = await load(tools);
      if (isNewest()) store(part);
    } catch (failure) {
      if (!isNewest()) return;
      store(held() ?? null);
      toastError(failure, name);
    }
  };
