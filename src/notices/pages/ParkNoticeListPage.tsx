/*
 * Lists the park notices with a search field below the header; a tap on a row opens the notice's
 * detail page. The loading is left to `SearchListPage`, which works on the `information` model
 * that the bare import registers.
 */
import type { ReactNode } from 'react';
import type { ParkNotice } from '@/api/home/records';
import { CachedImage } from '@/components/CachedImage';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { formatRelativeTime } from '@/framework/utils/dates';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import type { InformationState } from '../models/information';
import '../models/information';
import './ParkNotices.css';

export class ParkNoticeListPage extends SearchListPage<InformationState> {
  static override namespace = 'information';
  override headerContent = '园区通告';

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // The model's state outlives the page. Without this the next visit would start with the
    // keyword that was searched last.
    this.inputData({ Key: undefined });
  }

  override renderHeader(): ReactNode {
    return (
      <>
        {super.renderHeader()}
        {this.renderSearch({ placeholder: '请输入关键字' })}
      </>
    );
  }

  /**
   * A notice without images, or with an empty list of them, is drawn without a picture; otherwise
   * the first one stands for it.
   */
  renderItemsContent({ ID, Title, Type, Images, PublishTime }: ParkNotice): ReactNode {
    return (
      <Tap className="card park-notice" onClick={() => this.goTo(`informationDetail/${ID}`)}>
        <strong>{Title}</strong>
        {Images?.[0] && <CachedImage src={this.transformUrl(Images[0])} width={85} height={60} radius={5} />}
        <p className="soft">
          {Type} {formatRelativeTime(PublishTime)}
        </p>
      </Tap>
    );
  }
}

export const Page = connectPage(ParkNoticeListPage);
