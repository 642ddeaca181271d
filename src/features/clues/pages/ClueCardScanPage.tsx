import type { ReactNode } from 'react';
import { CardScanOrigin } from '@/api/clues/records';
import { connectPage } from '@/framework/connectPage';
import { contactFields } from '@/shared/contactFields';
import type { FormEntry } from '@/shared/pages/formFields';
import { readingCard, ScannedCard } from '@/shared/ScannedCard';
import { fieldsOfCard, type ReadCard } from '@/shared/scanCard';
import { type ClueAddLinkmanState, clueAddLinkman } from '../models/clueAddLinkman';
import { ClueAddLinkmanPage } from './ClueAddLinkmanPage';

/** Shows what was read on a business card. Once it is right, a clue or a contact person is made of it. */
export class ClueCardScanPage extends ClueAddLinkmanPage {
  override headerContent = '名片识别结果';
  private readonly isForClue = this.type === CardScanOrigin.FROMCLUES;

  override componentDidMount(): void {
    super.componentDidMount();
    if (this.hasResult) return;
    void this.dispatch(clueAddLinkman.cardIdentify(undefined, { callback: this.fill }));
    if (this.isForClue) void this.dispatch(clueAddLinkman.getPlace());
  }

  /** The company on the card comes before that of the clue, whichever has loaded first. */
  private fill = (card: ReadCard): void => {
    const { CompanyName = this.getState('CompanyName') } = card;
    const isOfClue = this.getState('CompanyName') === this.getState('clue')?.CompanyName;
    this.inputData({ ...fieldsOfCard(card, this.valueAt), ...(isOfClue && { CompanyName }) });
  };

  override getFields(): FormEntry<keyof ClueAddLinkmanState>[] {
    return contactFields({ isRead: true });
  }

  override submit(): unknown {
    if (this.isForClue) return this.save(clueAddLinkman.addScanClues(), true);
    return this.save(clueAddLinkman.addLinkMan({ NeedCheck: true }), !this.clueID);
  }

  override renderBody(): ReactNode {
    return (
      <>
        <ScannedCard>{this.renderPart('cardIdentify', () => null, readingCard)}</ScannedCard>
        {super.renderBody()}
      </>
    );
  }
}

export const Page = connectPage(ClueCardScanPage);
