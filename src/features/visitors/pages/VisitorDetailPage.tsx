/*
 * Shows the data and pictures of one visitor, read from session storage instead of being
 * requested. The pictures are loaded after mounting, and three picture rows pick out theirs by
 * category.
 */
import type { ReactNode } from 'react';
import { pictureCategories, type VisitorEntry } from '@/api/visitors/records';
import { PhoneLink } from '@/components/PhoneLink';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';

/** One visitor of a request, with his pictures. The page of the request has stored him. */
export class VisitorDetailPage extends CommonDetailPage {
  override headerContent = '访客详情';
  override showloading = false;
  /**
   * Read once, when the page is constructed. If nothing was stored, the empty object leaves the
   * fields undefined instead of making the page fail.
   */
  private readonly visitor: Partial<VisitorEntry> = JSON.parse(
    sessionStorage.getItem('tempVisitorDetail') ?? '{}',
  );

  override componentDidMount(): void {
    void this.loadAttach(this.visitor.tableId);
  }

  override renderBody(): ReactNode {
    const { Name, Mobile, Company, IDNumber } = this.visitor;
    // The categories are matched by position: face, health code, travel code. The rows below rely
    // on that order.
    const [face, health, travel] = pictureCategories(this.visitor);
    // The three rows share one table name, so the category is what tells their pictures apart.
    const pictures = (category: number) => ({ tableName: 'TQFlowState', customType: category });
    return this.renderCommonDetail([
      {
        title: '访客信息',
        data: [
          { label: '访客姓名', value: Name },
          { label: '访客电话', value: Mobile && <PhoneLink number={Mobile} /> },
          { label: '所属公司', value: Company },
          { label: '身份证号/护照号', value: IDNumber },
          { label: '人脸信息', picProps: pictures(face) },
          { label: '随申码', picProps: pictures(health) },
          { label: '行程码', picProps: pictures(travel) },
        ],
      },
    ]);
  }
}

export const Page = VisitorDetailPage;
