import type { ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import { hasEarlierPage } from '@/framework/history';
import type { Action, Answering } from '@/framework/models';
import { FormPage } from '@/shared/pages/FormPage';
import { type H5WorkorderState, h5Workorder } from '../models/h5Workorder';

/**
 * Registers what was found at one equipment or patrol point, or shows it. It is opened by its address in a plain
 * browser, without a header, or above the page of its order.
 */
export abstract class RegisterPage extends FormPage<H5WorkorderState> {
  static override namespace = h5Workorder.namespace;
  override showheader = !!this.getSearchParam('showheader');
  /** What was registered can only be read. */
  isDetail = !!this.getSearchParam('isDetail');
  itemID = this.getSearchParam('id') ?? '';
  orderID: string | undefined = this.props.match?.params.workorderID;

  abstract load(): void;

  /** Every field has to be filled in; one that can only be read doesn't ask for it. */
  protected get common() {
    const { isDetail: readonly } = this;
    return { required: true, readonly, placeholder: readonly ? '' : undefined };
  }

  override componentDidMount(): void {
    if (!this.showheader) document.title = String(this.headerContent);
    this.load();
  }

  /** The page was opened from another one of the client. The address of a code may ask for the header, too. */
  protected get goesBack(): boolean {
    return this.showheader && hasEarlierPage();
  }

  /** Sends the registration. Where there is nothing to go back to, the page then shows what it has sent. */
  protected register(action: Action & Answering<unknown>, done: string, record?: number): unknown {
    const showSent = () => {
      this.isDetail = true;
      this.refresh();
    };
    return this.send(action, {
      question: '确认登记？',
      done,
      record: () => record,
      step: record ? { ID: record } : undefined,
      leave: this.goesBack ? undefined : showSent,
    });
  }

  override renderFooter(): ReactNode {
    return this.isDetail ? null : (
      <Foot buttons={[{ text: '确认登记', onTap: this.beforeSubmit, primary: true }]} />
    );
  }
}
