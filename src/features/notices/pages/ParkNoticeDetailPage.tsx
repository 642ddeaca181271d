/*
 * Shows one notice: title, time, author, picture and HTML text. Mounting starts two independent
 * loads with the page's ID, one for the notice and one for the path of its picture. The text can
 * therefore appear before the picture, or without it.
 */
import type { ReactNode } from 'react';
import { HtmlContent } from '@/components/HtmlContent';
import { connectPage } from '@/framework/connectPage';
import { formatRelativeTime } from '@/framework/utils/dates';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type InformationState, information } from '../models/information';
import './ParkNoticeDetailPage.css';

export class ParkNoticeDetailPage extends CommonDetailPage<InformationState> {
  static override namespace = information.namespace;
  override headerContent = '资讯详情';
  override bodyClass = 'bg-white1';
  /**
   * Only the notice is named here; the picture may still be absent when the body is drawn.
   */
  override needs = ['detail'] as const;

  override componentDidMount(): void {
    void this.dispatch(information.getDetail(this.id!));
    void this.dispatch(information.getPicture(this.id!));
  }

  override renderBody(): ReactNode {
    const notice = this.getState('detail');
    if (!notice) return null;
    const { Title, PublishTime, Inputer, Content } = notice;
    const picture = this.transformUrl(this.getState('img'));
    return (
      <article className="park-notice">
        <h2 className="title">{Title}</h2>
        <p className="soft">
          {formatRelativeTime(PublishTime)} 作者：{Inputer}
        </p>
        {picture && (
          <img
            src={picture}
            alt=""
            onError={({ currentTarget }) => {
              // Hidden on the element itself, without another render, so that a picture that fails
              // to load leaves no broken image above the text.
              currentTarget.hidden = true;
            }}
          />
        )}
        <HtmlContent html={Content} />
      </article>
    );
  }
}

export const Page = connectPage(ParkNoticeDetailPage);
