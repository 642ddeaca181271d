import type { ReactNode } from 'react';
import { mayOnlyLook } from '../currentUser';
import { CommonDetailPage } from './CommonDetailPage';

/** The detail of something to decide on: `renderFooter2` gives the buttons, for those who may do more than look. */
export class AuditDetailPage<S extends object = any, P = {}, O = any> extends CommonDetailPage<S, P, O> {
  hideFooter = mayOnlyLook();

  override renderFooter(): ReactNode {
    return this.hideFooter ? null : this.renderFooter2();
  }

  renderFooter2(): ReactNode {
    return null;
  }
}
