/*
 * Lists the park notices below a search field and opens the detail page of the one that is tapped.
 * Loading and searching come from the base class and the model; this page adds the field, the look
 * of a row and the clearing of the keyword.
 */
import type { ReactNode } from 'react';
import type { ParkNotice } from '@/api/home/records';
import { CachedImage } from '@/components/CachedImage';
import { Entry } from '@/components/Entry';
import { connectPage } from '@/framework/connectPage';
import { formatRelativeTime } from '@/framework/utils/dates';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type InformationState, information } from '../models/information';

export class ParkNoticeListPage extends SearchListPage<InformationState> {
  static override namespace = information.namespace;
  override headerContent = '园区通告';
  override bodyClass = 'row-list';

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // The keyword lies in the model's state and not in the page, so it is taken out here;
    // otherwise it could still narrow the list on the next visit.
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

  renderItemsContent({ ID, Title, Type, Images, PublishTime }: ParkNotice): ReactNode {
    // Only the first picture is shown. Images may be absent, and a row without an address gets no
    // picture at all.
    const picture = this.transformUrl(Images?.[0]);
    return (
      <Entry
        title={Title}
        picture={picture && <CachedImage src={picture} width={85} height={60} radius={5} />}
        onClick={() => this.goTo(`informationDetail/${ID}`)}
      >
        {Type} {formatRelativeTime(PublishTime)}
      </Entry>
    );
  }
}

export const Page = connectPage(ParkNoticeListPage);
