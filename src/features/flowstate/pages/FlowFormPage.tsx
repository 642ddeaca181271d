/*
 * Serves as the host of a request's form: lookups go out as actions of the model, and people or
 * departments are picked in two popups. A pick is a promise. Its resolver waits in the component
 * state beside what is being picked, the popups drawn from that state take the choice, and closing
 * them resolves it. A subclass names the model and has to put `renderPickers()` into what it
 * renders, or a pick would stay without an answer.
 */
import type { ReactNode } from 'react';
import type { PickedUser } from '@/api/contacts/records';
import type { StateRecord, WorkflowRecord } from '@/api/flowstate/records';
import { Letter } from '@/components/Letter';
import { RecordRow } from '@/components/RecordRow';
import type { PickedDept } from '@/forms/choices';
import type { FormHost } from '@/forms/FormHost';
import { importanceLabel } from '@/forms/lookups';
import type { OpenForm } from '@/forms/OpenForm';
import type { Id } from '@/framework/http/HttpService';
import { ModelPage } from '@/shared/pages/ModelPage';
import { PropertyDeptPicker } from '@/shared/pickers/DeptPicker';
import { FirmUserPicker } from '@/shared/pickers/UserPicker';
import type { flowApprovalFrom } from '../models/flowApprovalFrom';
import { requestIn } from '../models/sendStep';

interface FormState {
  form?: OpenForm;
}

/** People or departments are being picked for a field. */
interface Picking {
  kind: 'users' | 'departments';
  isOpen: boolean;
  isMultiple: boolean;
  picked: unknown[];
  answer: (chosen?: unknown[]) => void;
}

export interface FormPageState {
  picking?: Picking;
}

/** Where people and departments are picked from. */
export interface FormPickers {
  Users: typeof FirmUserPicker;
  Departments: typeof PropertyDeptPicker;
  /** A field keeps one department only, whatever its trigger says. */
  isOneDepartment?: boolean;
  /** People are picked from the department that they were picked from before. */
  keepsDepartment?: boolean;
}

/** A page with the form of a request: lists, people and departments come to the form through it. */
export abstract class FlowFormPage<
    S extends FormState,
    P,
    O extends FormPageState = FormPageState,
    R extends WorkflowRecord = StateRecord,
  >
  extends ModelPage<S, P, O>
  implements FormHost
{
  static ownState?: readonly string[] = [];
  /** Where the lists come from. */
  protected abstract readonly model: Pick<typeof flowApprovalFrom, 'getTag' | 'getCustom' | 'execSql'>;
  /**
   * One department is the default for every subclass that does not replace this object;
   * `keepsDepartment` is left out, so `dept` stays as it is after people were picked.
   */
  protected readonly pickers: FormPickers = {
    Users: FirmUserPicker,
    Departments: PropertyDeptPicker,
    isOneDepartment: true,
  };
  /** The department whose people are offered first. */
  protected dept?: PickedDept;

  get form(): OpenForm | undefined {
    return this.getState('form');
  }

  get record(): R | undefined {
    return this.form?.record as R | undefined;
  }

  /** Binds the files of the form to a request. */
  fromSubmitSaveAttach(stateID?: Id): Promise<void> {
    return this.saveAttach(stateID);
  }

  ask: FormHost['ask'] = (request, page) => {
    const { getTag, getCustom, execSql } = this.model;
    switch (request.type) {
      case 'tags':
        return this.dispatch(getTag(request.tagClass));
      case 'source':
        return this.dispatch(execSql({ DataSource: request.source, Params: request.params }, { page }));
      default: {
        const { controller, action, params } = request;
        // Empty `params` go out as no query at all: `{}` becomes undefined, while `{ ID: 3 }` is
        // passed on unchanged.
        const query = Object.keys(params).length ? params : undefined;
        return this.dispatch(getCustom(query, { controlName: controller, url: action, page }));
      }
    }
  };

  /** Who asks, and what for. */
  renderHeaderView(): ReactNode {
    const { record } = this;
    if (!record) return null;
    const { Title, ...request } = requestIn(record);
    // With a task, the name, letter and importance are the task's. Without one they come from the
    // request, and no urgency is shown, whatever its importance.
    const { Inputer, Bopomofo, Importance = 0 } = record.Task ?? request;
    const urgency = record.Task && importanceLabel(Importance);
    return (
      <RecordRow
        className="card"
        mark={<Letter name={Inputer} letter={Bopomofo} />}
        lines={[
          { value: Inputer, look: 'strong' },
          {
            value: (
              <>
                {Title} {urgency && <span className="red1">{urgency}</span>}
              </>
            ),
          },
        ]}
      />
    );
  }

  // ---- People and departments ----

  private pick<T>(picking: Pick<Picking, 'kind' | 'isMultiple' | 'picked'>): Promise<T[] | undefined> {
    // The resolver itself is kept as `answer`, so the form waits until `endPicking` calls it. The
    // state has room for one pick at a time.
    return new Promise(answer => this.setState({ picking: { ...picking, isOpen: true, answer } } as O));
  }

  pickUsers: NonNullable<FormHost['pickUsers']> = ({ Multiple }, picked) =>
    this.pick<PickedUser>({ kind: 'users', isMultiple: !!Multiple, picked });

  /**
   * `Multiple: true` together with `isOneDepartment: true` gives `isMultiple: false`; several can
   * be picked only where the page lifts that limit.
   */
  pickDepartments: FormHost['pickDepartments'] = ({ Multiple }, picked) =>
    this.pick<PickedDept>({
      kind: 'departments',
      isMultiple: !!Multiple && !this.pickers.isOneDepartment,
      picked,
    });

  /**
   * Called without a choice it means cancelled: the form gets undefined, which is not the same as
   * an empty list.
   */
  private endPicking = (chosen?: readonly unknown[]): void => {
    const picking = this.state.picking!;
    // Only `isOpen` changes. `kind` and `picked` stay, so the popup keeps its content while it
    // closes.
    this.setState({ picking: { ...picking, isOpen: false } } as O);
    picking.answer(chosen && [...chosen]);
  };

  protected renderPickers(): ReactNode {
    // Before the first pick there is no `picking`; the empty object lets both popups be rendered
    // closed.
    const { kind, isOpen, isMultiple, picked } = this.state.picking ?? {};
    const { Users, Departments } = this.pickers;
    const cancel = () => this.endPicking();
    const confirmUsers = (users: PickedUser[], dept?: PickedDept) => {
      // `dept` is a plain field and renders nothing when set; the `setState` in `endPicking` hands
      // the new value to the picker.
      if (this.pickers.keepsDepartment) this.dept = dept;
      this.endPicking(users);
    };
    return (
      <>
        <Users
          cancel={cancel}
          confirm={confirmUsers}
          isOpen={() => !!isOpen && kind === 'users'}
          selected={picked as PickedUser[] | undefined}
          multiple={isMultiple}
          dept={this.dept}
        />
        <Departments
          cancel={cancel}
          confirm={this.endPicking}
          isOpen={() => !!isOpen && kind === 'departments'}
          deptSelected={picked as PickedDept[] | undefined}
          multiple={isMultiple ? 1 : 0}
        />
      </>
    );
  }
}
