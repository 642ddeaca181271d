/*
 * Shows one park notice: on mounting it asks the model for the notice that `this.id` names, and
 * draws it once `detail` is in the state. The model is imported for its effect as well as for its
 * type, since running it registers the namespace.
 */
import type { ReactNode } from 'react';
import { HtmlContent } from '@/components/HtmlContent';
import { connectPage } from '@/framework/connectPage';
import { formatRelativeTime } from '@/framework/utils/dates';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import type { InformationState } from '../models/information';
import '../models/information';
import './ParkNotices.css';

export class ParkNoticeDetailPage extends CommonDetailPage<InformationState> {
  static override namespace = 'information';
  override headerContent = '资讯详情';
  override bodyClass = 'bg-white1';

  override componentDidMount(): void {
    void this.dispatch('getDetail', this.id);
  }

  override renderBody(): ReactNode {
    const notice = this.getState('detail');
    // The first render can come before the answer, while `detail` is still absent.
    if (!notice) return null;
    const { Title, PublishTime, Inputer, img, Content } = notice;
    return (
      <article className="park-notice-detail">
        <h2 className="title">{Title}</h2>
        <p className="soft">
          {formatRelativeTime(PublishTime)} 作者：{Inputer}
        </p>
        {img && <img src={img} alt="" />}
        <HtmlContent html={Content} />
      </article>
    );
  }
}

export const Page = connectPage(ParkNoticeDetailPage);
