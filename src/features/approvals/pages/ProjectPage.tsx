/*
 * Gives request forms their pickers for people, departments and rows, and hands the finished
 * record to the `operation` prop. Picking rows spans several renders: `pickRows` puts the request
 * and a promise's `answer` into the state, the popup is shown from there, and `endRows` hides it
 * and settles the promise.
 */
import type { ReactNode } from 'react';
import type { ProjectRecord } from '@/api/approvals/records';
import type { ControlOption } from '@/api/flowstate/records';
import { FlowFormPage, type FormPageState } from '@/features/flowstate/pages/FlowFormPage';
import { rowsPickedBefore } from '@/forms/choices';
import type { FormHost } from '@/forms/FormHost';
import type { OpenForm } from '@/forms/OpenForm';
import { requestOf } from '@/forms/triggers';
import { toast } from '@/framework/toast';
import { isInHost } from '@/framework/utils/host';
import { DeptPicker } from '@/shared/pickers/DeptPicker';
import { UserPicker } from '@/shared/pickers/UserPicker';
import { ApprovalFormSelectds, type RowChoice } from './ApprovalFormSelectds';

export interface ProjectPageProps {
  headerContent?: ReactNode;
  /** Takes the checked request over and saves it by its own means. Until it answers, another tap does nothing. */
  operation?: (record: ProjectRecord) => unknown;
}

interface ProjectPageState extends FormPageState {
  /** Rows are being picked for a field. */
  rows?: RowChoice & { isOpen: boolean; answer: (chosen?: ControlOption[]) => void };
}

/** A page with the form of a request that goes to people by name. */
export abstract class ProjectPage<
  S extends { form?: OpenForm },
  P extends ProjectPageProps,
> extends FlowFormPage<S, P, ProjectPageState, ProjectRecord> {
  protected override readonly pickers = {
    Users: UserPicker,
    Departments: DeptPicker,
    keepsDepartment: true,
  };
  /**
   * A plain field and not state, because a second tap has to see it at once, before any new
   * render.
   */
  private isHandingOver = false;

  protected async handOver(record: ProjectRecord): Promise<void> {
    if (this.isHandingOver) return;
    this.isHandingOver = true;
    try {
      await this.props.operation?.(record);
    } finally {
      // Runs after a failure as well, so that the user can try again; the error still goes on to
      // the caller of `handOver`.
      this.isHandingOver = false;
    }
  }

  /**
   * Answers undefined when there is no request for the field, when another field has to be filled
   * first, or when the popup is closed without a choice. In the first two cases the popup does not
   * open.
   */
  pickRows: FormHost['pickRows'] = async (triggerEvent, { ControlCode: code }) => {
    const form = this.form!;
    const request = requestOf(form, code, triggerEvent);
    if (!request) return undefined;
    if ('missing' in request) {
      toast.info(`请先选择${request.missing}`, 1);
      return undefined;
    }
    const itemDatas = rowsPickedBefore(form, code, !!triggerEvent.Multiple);
    // Settled only through `endRows`, so the caller waits for as long as the popup is open.
    return new Promise(answer =>
      this.setState({ rows: { request, triggerEvent, itemDatas, isOpen: true, answer } }),
    );
  };

  private endRows = (chosen?: ControlOption[]): void => {
    const rows = this.state.rows!;
    // Only `isOpen` changes; the request and the earlier rows stay in the state, so the popup
    // keeps its content while it closes.
    this.setState({ rows: { ...rows, isOpen: false } });
    rows.answer(chosen);
  };

  protected override renderPickers(): ReactNode {
    const { rows } = this.state;
    return (
      <>
        {super.renderPickers()}
        <ApprovalFormSelectds
          isOpen={() => !!rows?.isOpen}
          choice={
            rows && { request: rows.request, triggerEvent: rows.triggerEvent, itemDatas: rows.itemDatas }
          }
          close={() => this.endRows()}
          confirmSelect={this.endRows}
        />
      </>
    );
  }

  /** WeChat and DingTalk have a bar of their own over the page. */
  override renderHeader(title?: ReactNode): ReactNode {
    return isInHost ? null : super.renderHeader(title);
  }
}
