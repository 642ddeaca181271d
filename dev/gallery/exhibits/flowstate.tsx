/*
 * Runs the components of the approval flow inside small host pages for work orders. The pages
 * share one model: HostPage signs in and then calls load, which each page overrides to fetch its
 * part of the state, and rendering reads that part with getState. From the list one can create an
 * order or open one; the order's page embeds its approval detail and the submit bar, and loads
 * again when an operation is complete.
 */
import type { ReactNode } from 'react';
import {
  type WorkOrderDetailData,
  type WorkOrderSubmission,
  WorkOrderTrigger,
} from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { LinkRow } from '@/components/LinkRow';
import { ApprovalDetailPage, type DetailPage } from '@/features/flowstate/pages/ApprovalDetailPage';
import { type FillPage, FlowStateApprovalFrom } from '@/features/flowstate/pages/FlowStateApprovalFrom';
import { FlowStateSubmitBar } from '@/features/flowstate/pages/FlowStateSubmitBar';
import { type Visit, VisitorAudit } from '@/features/visitors/pages/VisitorAudit';
import { orderQuestion } from '@/features/workorder/orderQuestion';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { ModelPage } from '@/shared/pages/ModelPage';
import { signIn } from '../signIn';

/**
 * The model's loads fill flow, order and orders, while OrderPage sets visit through inputData.
 * Each field is absent until then.
 */
interface HostState {
  flow?: Awaited<ReturnType<typeof workOrderService.getCatalogDTO>>;
  order?: WorkOrderDetailData;
  orders?: WorkOrderDetailData['Order'][];
  visit?: Visit;
}

/**
 * The first argument of load names the field of HostState that takes the result.
 */
const host = defineModel<HostState>('gallery-flowstate')({
  getFlow: load('flow', ({ data }: { data: string }) => workOrderService.getCatalogDTO(data)),
  getOrder: load('order', ({ data }: { data: string }) => workOrderService.get(data)),
  getOrders: load('orders', async () => {
    // Asks for one page of 12 and keeps only the Order of each item, which is all that the list
    // shows.
    const { Items } = await workOrderService.getPaged({ PageSize: 12 });
    return Items.map(({ Order }) => Order);
  }),
  // Returns the answer to its caller and puts it in no field.
  submit: ({ data }: { data: WorkOrderSubmission }, { call }) => call(workOrderService.post, data),
});

/**
 * Base of the pages here. A subclass overrides load and leaves componentDidMount alone, so that
 * its requests wait for the sign-in.
 */
class HostPage<S extends HostState = HostState> extends ModelPage<S> {
  static override namespace = host.namespace;
  static ownState = [];

  protected load(): void {}

  /**
   * If the sign-in fails, load is not called.
   */
  override async componentDidMount(): Promise<void> {
    await signIn();
    this.load();
  }
}

class StartPage extends HostPage {
  override headerContent = '流程';
  override needs = ['orders'] as const;

  protected override load(): void {
    void this.dispatch(host.getOrders());
  }

  /**
   * A page opened from here may have added an order or moved one on, so the list is fetched again.
   */
  protected override onReturn(): void {
    this.load();
  }

  override renderBody(): ReactNode {
    return (
      <section className="adm-list">
        <LinkRow onTap={() => this.goTo('create/weixiu')}>物业报修</LinkRow>
        {this.getState('orders')?.map(({ ID, OrderNo, FlowStateStatus }) => (
          <LinkRow key={ID} extra={FlowStateStatus} onTap={() => this.goTo(`order/${ID}`)}>
            {OrderNo}
          </LinkRow>
        ))}
      </section>
    );
  }
}

/** Makes an order, or fills in one that exists. */
class CreatePage extends HostPage {
  override showheader = false;
  override scrollable = false;
  override showloading = false;
  /**
   * Set by the form through onRef and passed along as files when the order is sent.
   */
  private fillPage?: FillPage;

  /**
   * Only the create route has a code. The edit route brings a stateID instead and needs no flow
   * from here.
   */
  protected override load(): void {
    const { code } = this.props.match!.params;
    if (code) void this.dispatch(host.getFlow(code));
  }

  /**
   * Joins the state from the form with the id and name of the catalogue. It relies on the flow
   * being loaded, since the catalogue is taken from there.
   */
  private submit = (_: string, State: NonNullable<WorkOrderSubmission['State']>): void => {
    const { Catalog } = this.getState('flow')!;
    void this.send(
      host.submit({ Order: { CatalogueID: Catalog.ID, CatalogueName: Catalog.CatalogName }, State }),
      {
        question: '确认提交？',
        creates: true,
        files: this.fillPage,
        // A new order has no flow state before it is saved, so the id comes from the answer.
        record: ({ FlowStateID }) => FlowStateID,
        done: '提交成功',
      },
    );
  };

  override renderBody(): ReactNode {
    // Route parameters are text, hence Number. The check before it keeps a missing one undefined,
    // where Number alone would give NaN: stateID "42" becomes 42, an absent routeID stays absent.
    // With a stateID the flowID is a fixed 1; otherwise it is that of the loaded flow, and
    // undefined until it arrives.
    const { stateID, routeID } = this.props.match!.params;
    return this.renderEmbeddedView(FlowStateApprovalFrom, {
      flowID: stateID ? 1 : this.getState('flow')?.FlowID,
      stateID: stateID && Number(stateID),
      routeID: routeID && Number(routeID),
      onRef: (page: FillPage) => (this.fillPage = page),
      autoTriggerCodes: ['WorkOrderSubmitTrigger', 'WBSubmitTrigger', 'WorkOrderTempTrigger'],
      autoOperation: this.submit,
      operationComplete: () => this.goBack(),
    });
  }
}

/** Shows an order with its ways on. */
class OrderPage extends HostPage {
  override headerContent = '工单';
  override needs = ['order'] as const;
  private detailPage?: DetailPage;

  /**
   * An arrow field, because the submit bar gets it as a bare callback. The optional call covers
   * the first load, when the embedded detail page may not be there yet; later calls refresh the
   * order and that page together.
   */
  protected override load = (): void => {
    void this.dispatch(host.getOrder(this.props.match!.params.workorderID));
    void this.detailPage?.load();
  };

  /**
   * Fetches only the order and, unlike load, does not ask the embedded detail page to load.
   */
  protected override onReturn(): void {
    void this.dispatch(host.getOrder(this.props.match!.params.workorderID));
  }

  /**
   * Without an order there is no FlowStateID to give the detail page, so nothing is shown until it
   * arrives.
   */
  override renderBody(): ReactNode {
    const { Order } = this.getState('order') ?? {};
    if (!Order) return null;
    return (
      <>
        <section className="card">
          <h2 className="title">
            {Order.Subject} <span className="state-style orderstatus3">{Order.FlowStateStatus}</span>
          </h2>
          <p className="soft">{Order.OrderNo}</p>
        </section>
        {this.renderEmbeddedView(ApprovalDetailPage, {
          stateID: Order.FlowStateID,
          readOnly: true,
          // Kept so that load can refresh the detail page.
          onRef: (page: DetailPage) => (this.detailPage = page),
        })}
        <VisitorAudit visit={this.getState('visit')} onClose={() => this.inputData({ visit: undefined })} />
      </>
    );
  }

  /**
   * Reads the order without a check, so it may run only once the order is loaded. The callback
   * given to orderQuestion puts a visit into the state, which is passed to VisitorAudit; closing
   * that clears it again. With isGrab in the address the bar is limited to the Grab trigger,
   * otherwise no limit is passed.
   */
  override renderFooter(): ReactNode {
    const { StateVM } = this.getState('order')!;
    return this.renderEmbeddedView(FlowStateSubmitBar, {
      stateData: StateVM,
      ask: orderQuestion(this, this.getState('order')!, visit => this.inputData({ visit })),
      triggerCodes: this.getSearchParam('isGrab') ? [WorkOrderTrigger.Grab] : undefined,
      isAutoSubmit: true,
      operationComplete: this.load,
      onMovedOn: this.load,
    });
  }
}

const Start = connectPage(StartPage);
const Create = connectPage(CreatePage);
/**
 * A second connection of the same class, which gives the edit route a component separate from that
 * of the create route.
 */
const Edit = connectPage(CreatePage);
const OrderView = connectPage(OrderPage);

/**
 * Editing is nested in the order, so that going back from it leads to the order and not to the
 * list. CreatePage tells its two routes apart by their parameters, code here and stateID there;
 * routeID may be missing.
 */
const routes = ({ path }: Match) => (
  <PageRoute path={path} component={Start}>
    {start => (
      <>
        <PageRoute path={`${start.path}/create/:code`} component={Create} />
        <PageRoute path={`${start.path}/order/:workorderID`} component={OrderView}>
          {order => <PageRoute path={`${order.path}/routeEdit/:id/:stateID/:routeID?`} component={Edit} />}
        </PageRoute>
      </>
    )}
  </PageRoute>
);

export default { title: '流程单据', routes };
