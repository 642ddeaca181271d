/*
 * Fits the shared application list to purchases with its own title, menu names, form and place for
 * the details.
 */
import { connectPage } from '@/framework/connectPage';
import { ApplicationListPage } from './ApplicationListPage';
import { Page as PurchaseForm } from './PurchaseFormPage';

export class PurchaseListPage extends ApplicationListPage {
  override headerContent = '采购申请';
  override menus = ['采购申请', '申请记录'] as const;
  readonly Form = PurchaseForm;
  readonly detailPlace = 'purchaseDetail';
}

export const Page = connectPage(PurchaseListPage);
