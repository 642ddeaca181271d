import type { Action, Answering } from '@/framework/models';
import { PageBase } from '@/framework/PageBase';
import { Sending, type Submission } from './Sending';
import type { TagOptions } from './tags';
import './tags';

/** A page that sends what people have filled in, and loads tags for its pickers. */
export class ModelPage<S extends object = Record<string, unknown>, P = {}, O = {}> extends PageBase<S, P, O> {
  readonly sending: Sending = new Sending(this);

  override componentWillUnmount(): void {
    this.sending.left();
  }

  /** Loads tags for pickers and filters: each list stands under its class. */
  getTags(options: TagOptions): Promise<unknown> {
    return this.dispatch('getTags', options);
  }

  /** Sends something to the server, once: see `Sending`. */
  send<R>(action: Action & Answering<R>, submission?: Submission<R>): Promise<{ answer: R } | undefined> {
    return this.sending.send(action, submission);
  }

  /** Brings the first field that has failed into view, once it says so. */
  protected showFault(): void {
    requestAnimationFrame(() =>
      this.scroll?.querySelector('.failed')?.scrollIntoView({ block: 'center', behavior: 'smooth' }),
    );
  }

  protected override comeBack(): void {
    this.sending.returned();
    super.comeBack();
  }
}
