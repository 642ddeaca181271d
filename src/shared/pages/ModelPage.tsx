import { PageBase } from '@/framework/PageBase';
import { loadTags, type TagOptions } from './tags';

/** A page that reads and writes its model by key. */
export class ModelPage<S extends object = any, P = {}, O = any> extends PageBase<S, P, O> {
  /** Pages that override it call it, whatever the bases between add. */
  override componentWillUnmount(): void {}

  getTags(options: TagOptions): Promise<void> {
    return loadTags(this, options);
  }
}
