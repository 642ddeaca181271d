/*
 * Collects a contact person in a form and saves it through `addLinkMan`, bound to a clue if the
 * address names one. That clue is loaded on mounting, since the effect takes the binding from the
 * state and not from the page. Depending on the type in the address, saving leads on to a result
 * page below this one. When the address already points to that result, the page loads nothing and
 * steps back once it is returned to.
 */
import type { ReactNode } from 'react';
import { LinkmanKind } from '@/api/clues/records';
import { contactTagClass } from '@/api/contactPersons/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import type { Id } from '@/framework/http/HttpService';
import type { Action, Answering } from '@/framework/models';
import { contactFields } from '@/shared/contactFields';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type ClueAddLinkmanState, clueAddLinkman } from '../models/clueAddLinkman';

/** Adds a contact person by hand: to a clue, or for itself. */
export class ClueAddLinkmanPage extends FormPage<ClueAddLinkmanState> {
  static override namespace = clueAddLinkman.namespace;
  override headerContent = '添加联系人';
  override inModel = true;
  /**
   * `linkmainClueID` wins over `clueID`. With neither, the result is NaN, which is falsy just like
   * 0, and the page works without a clue.
   */
  protected readonly clueID = Number(
    this.props.match!.params.linkmainClueID ?? this.props.match!.params.clueID,
  );
  /**
   * `addLinkMan` binds the person only if `clue` is in the state; saved before that, the person
   * would belong to no clue. The initialiser reads `clueID`, so it has to come after it.
   */
  override needs: readonly (keyof ClueAddLinkmanState)[] = this.clueID ? ['clue'] : [];

  /** The address has opened this page only to stand below its own result: there is nothing left to do here. */
  protected readonly hasResult = this.props.location!.pathname.startsWith(
    `${this.props.match!.url}/cardsuccess/`,
  );

  override componentDidMount(): void {
    if (this.hasResult) return;
    void this.getTags({ codes: contactTagClass });
    if (!this.clueID) return;
    // Runs once the clue has arrived, and fills in its company only if the field is still empty,
    // so that what was typed meanwhile isn't overwritten.
    const takeCompany = ({ CompanyName }: { CompanyName?: string }) => {
      if (!this.getState('CompanyName')) this.inputData({ CompanyName });
    };
    void this.dispatch(clueAddLinkman.getClueDetail(this.clueID, { callback: takeCompany }));
  }

  protected override onReturn(): void {
    if (this.hasResult) this.goBack(false);
  }

  override getFields(): FormEntry<keyof ClueAddLinkmanState>[] {
    return contactFields();
  }

  /**
   * NaN when the address has no type; it then equals no kind, and `submit` asks for no result
   * page.
   */
  protected get type(): number {
    return Number(this.props.match!.params.type);
  }

  protected save(action: Action & Answering<Id>, isForResult: boolean): unknown {
    // `savedID` throws the ID along with the message when the answer carries both: for `ID` 12
    // with an `ErrorMsg`, this opens `contactOtherDetail/12`. Failures without an ID open nothing.
    const openKnown = (failure: unknown) => {
      const { ID } = failure as { ID?: Id };
      if (ID) this.goTo(`contactOtherDetail/${ID}`);
    };
    // For a new ID 34 and type 1, `next` gives `cardsuccess/34/1`, the very path that `hasResult`
    // looks for. Where `isForResult` is false, the spread adds no `next`.
    return this.send(action, {
      creates: true,
      done: '保存成功',
      failed: openKnown,
      ...(isForResult && { next: (ID: Id) => `cardsuccess/${ID}/${this.type}` }),
    });
  }

  override submit(): unknown {
    return this.save(clueAddLinkman.addLinkMan(), this.type === LinkmanKind.NOMALCONTACT);
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ClueAddLinkmanPage);
