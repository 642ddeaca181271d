/*
 * Lists the forms by catalogue, one folding panel for each, with a search by form name. The base
 * class drives loading and searching and calls getList for the data, then renderItemsContent for
 * each catalogue. A tap on a form leads to the page where it is filled in, and hands over its name
 * in the address.
 */
import type { ReactNode } from 'react';
import { trackEvent } from '@/api/analytics/analytics';
import { oaStatisticsEvents } from '@/api/analytics/oaEvents';
import type { FlowCatalogueEntry } from '@/api/approvals/records';
import { pictureService } from '@/api/files/services';
import { CachedImage } from '@/components/CachedImage';
import { Panel } from '@/components/Panel';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import type { PagedQuery } from '@/framework/http/HttpService';
import type { ListState } from '@/framework/pagedList';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { approvalCatalogue } from '../models/approvalCatalogue';
import './ApprovalCatalogue.css';

/** Only what would end the name in an address is escaped. */
const inQuery = (name: string) => name.replace(/[%&#+]/g, encodeURIComponent);

/** The forms that the user can fill in, by their catalogues. */
export class ApprovalCatalogue extends SearchListPage<ListState<FlowCatalogueEntry>> {
  static override namespace = approvalCatalogue.namespace;
  static ownState = [];
  override headerContent = '表单应用';
  override bodyClass = 'catalogues';
  override searchDelay = 0;

  /**
   * The visit is counted first, then the base class does its own start, which must not be left out
   * here.
   */
  override componentDidMount(): void {
    trackEvent(oaStatisticsEvents.p_app_oa_homepage_Application_Approval_Selectform);
    super.componentDidMount();
  }

  override getList(data?: PagedQuery): Promise<unknown> {
    return this.dispatch(approvalCatalogue.getCataloguesWithFlow(data));
  }

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '搜索表单名' });
  }

  /**
   * An arrow function keeps "this" when Flows.map calls it without an object. For a form 12 named
   * "R&D 50%" the tap leads to form/12?flowName=R%26D 50%25: the & would otherwise end the name,
   * and the % would be read as an escape.
   */
  private renderListItem = ({
    ID,
    FlowName,
  }: NonNullable<FlowCatalogueEntry['Flows']>[number]): ReactNode => {
    const picture = pictureService.getPictureSrc({ BindTableName: 'TQFlow', BindTableID: ID, CustomType: 3 });
    return (
      <Tap
        key={ID}
        className="adm-list-item row"
        onClick={() => this.goTo(`form/${ID}?flowName=${inQuery(FlowName)}`)}
      >
        <div className="adm-list-item-content">
          <CachedImage src={picture} width={30} height={30} />
          <div className="adm-list-item-content-main">{FlowName}</div>
        </div>
      </Tap>
    );
  };

  /**
   * Only the first catalogue begins unfolded. An entry without Flows still gets its panel, with
   * nothing in it.
   */
  override renderItemsContent({ Catalogue, Flows }: FlowCatalogueEntry, _: number, index: number): ReactNode {
    return (
      <Panel key={Catalogue.ID} title={Catalogue.CatalogueName} isClosed={index > 0}>
        {Flows?.map(this.renderListItem)}
      </Panel>
    );
  }
}

export const Page = connectPage(ApprovalCatalogue);
