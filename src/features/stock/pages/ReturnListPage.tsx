/*
 * Shows return applications beside the form for a new one: mounting starts the search with
 * `isReturn`, and the form page is handed over as `Form`.
 */
import { connectPage } from '@/framework/connectPage';
import { ApplicationListPage } from './ApplicationListPage';
import { Page as ReturnForm } from './ReturnFormPage';

export class ReturnListPage extends ApplicationListPage {
  override headerContent = '退货申请';
  override menus = ['退货申请', '申请记录'] as const;
  readonly Form = ReturnForm;
  readonly detailPlace = 'returnDetail';

  override componentDidMount(): void {
    void this.inputSearchWithCur({ isReturn: true });
  }
}

export const Page = connectPage(ReturnListPage);
