import type { ReactNode } from 'react';
import { pathService } from '@/api/shared/services';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import { application } from '@/framework/application';
import { connectPage } from '@/framework/connectPage';
import { NavBar } from '@/framework/frame/NavBar';
import { standardEffects, standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { isSame } from '@/framework/utils/isSame';
import type { FieldValue } from '../pages/formFields';
import { SearchListPage } from '../pages/SearchListPage';
import './SelectModal.css';

/** Where the rows come from, and what they are called. */
interface Source {
  /** The path of a paged list: "Customer/Index/GetSimple". */
  api: string;
  /** Further fields of the query. */
  params?: Record<string, unknown>;
  /** The field of a row that is shown. */
  labelAttr: string;
  /** The field that tells which row it is; `ID` unless told otherwise. */
  valueAttr?: string;
}

export interface SearchSelectProps extends Source {
  /** Stands after "选择". */
  title: string;
  visible?: boolean;
  /** Which row has been chosen before. */
  value?: unknown;
  /** Stored in the model before the modal first opens. */
  initStore?: Record<string, unknown>;
  /** Receives the chosen row with its `label` and `value`. When none is chosen, the earlier one stays. */
  ok: (row: FieldValue) => void;
  close: () => void;
}

interface NamedRow {
  label: ReactNode;
  value: unknown;
}

interface SelectState extends ListState<NamedRow> {
  selected?: NamedRow;
  source?: Source;
}

const list = pagedList<NamedRow, SelectState>(
  async ({ source, Key = '', ...query }) => {
    const { api, params, labelAttr, valueAttr = 'ID' } = source as Source;
    const answer = await pathService.httpGetPage<Record<string, unknown>>(api, {
      params: { ...query, Key, ...params },
    });
    const named = (row: Record<string, unknown>) => ({
      ...row,
      label: row[labelAttr] as ReactNode,
      value: row[valueAttr],
    });
    return { ...answer, Items: answer.Items.map(named) };
  },
  ['Key', 'source'],
);

application.model<SelectState>({
  namespace: 'selectSearch',
  state: {},
  reducers: { ...standardReducers, ...list.reducers, init: standardReducers.clear },
  effects: { ...standardEffects, getList: list.load },
});

/**
 * Picks one record from a long list of the server. All of them share one model, so a page opens one at a time.
 *
 *     this.renderEmbeddedView(Page, {
 *       title: '租户',
 *       api: 'Customer/Index/GetSimple',
 *       labelAttr: 'CustomerName',
 *       visible: this.getState('openCompany'),
 *       ok: ({ label, value }) => this.inputData({ CustomerName: label, CustomerID: value }),
 *       close: () => this.inputData({ openCompany: false }),
 *     })
 *
 * Forms have it as the field `searchSelect`.
 */
export class SearchSelectModal extends SearchListPage<SelectState, SearchSelectProps> {
  static override namespace = 'selectSearch';

  private hasBegun = false;

  override componentDidMount(): void {
    this.begin();
  }

  /** Stores `initStore`, once. `open` runs before the mount when the modal is open from its first rendering. */
  private begin(): void {
    const { initStore } = this.props;
    if (initStore && !this.hasBegun) this.inputData(initStore);
    this.hasBegun = true;
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    void this.dispatch('init');
    this.props.close();
  }

  private open = (): void => {
    this.begin();
    const { api, params, labelAttr, valueAttr } = this.props;
    const source = { api, params, labelAttr, valueAttr };
    // Rows of another list must not be chosen in the place of those that are on their way.
    const isKnown = isSame(source, this.getState('source'));
    this.inputData({ selected: undefined, source, ...(!isKnown && { Items: undefined }) });
    void this.getList({ PageIndex: 1 });
  };

  private close = (): void => {
    this.clearSearchTimer();
    this.inputData({ Key: undefined });
    this.props.close();
  };

  private confirm = (): void => {
    const selected = this.getState('selected');
    if (selected) this.props.ok(selected as FieldValue);
    this.close();
  };

  override renderItemsContent(row: NamedRow): ReactNode {
    const { value } = this.getState('selected') ?? this.props;
    return (
      <ChoiceRow
        type="radio"
        isChosen={!!value && String(value) === String(row.value)}
        onChoose={() => this.inputData({ selected: row })}
      >
        {row.label}
      </ChoiceRow>
    );
  }

  override render(): ReactNode {
    const { visible, title } = this.props;
    return (
      <Popup
        name={`选择${title}`}
        position="full"
        className="tree-model"
        visible={visible}
        onClose={this.close}
        onOpen={this.open}
      >
        <NavBar back onBack={this.close}>
          选择{title}
        </NavBar>
        {this.renderSearch({ placeholder: '请搜索' })}
        <div
          className="container-fill container-column container-scrollable container-no-white"
          ref={this.refScroll}
        >
          {this.getListView()}
        </div>
        <Foot buttons={[{ text: '确认', onTap: this.confirm, primary: true }]} />
        {this.renderLoading()}
      </Popup>
    );
  }
}

export const Page = connectPage(SearchSelectModal);
