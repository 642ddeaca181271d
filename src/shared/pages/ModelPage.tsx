import { PageBase } from '@/framework/PageBase';
import { loadTags, type TagOptions } from './tags';

/** A page that reads and writes its model by key. */
export class ModelPage<S extends object = any, P = {}, O = any> extends PageBase<S, P, O> {
  getTags(options: TagOptions): Promise<void> {
    return loadTags(this, options);
  }
}
