import type { ReactNode } from 'react';
import { CardScanOrigin } from '@/api/clues/records';
import { connectPage } from '@/framework/connectPage';
import { contactFields } from '@/shared/contactFields';
import type { FormEntry } from '@/shared/pages/formFields';
import type { ReadCard } from '@/shared/scanCard';
import { clueAddLinkman } from '../models/clueAddLinkman';
import { ClueAddLinkmanPage } from './ClueAddLinkmanPage';
import './Card.css';

/** Shows what was read on a business card. Once it is right, a clue or a contact person is made of it. */
export class ClueCardScanPage extends ClueAddLinkmanPage {
  override headerContent = '名片识别结果';
  /** Another card may be taken while this page is open. */
  private readonly picture = localStorage.getItem('scanImg');
  private readonly isForClue = this.type === CardScanOrigin.FROMCLUES;

  override componentDidMount(): void {
    super.componentDidMount();
    void this.dispatch(clueAddLinkman.cardIdentify(undefined, { callback: this.fill }));
    if (this.isForClue) void this.dispatch(clueAddLinkman.getPlace());
  }

  /** What has been typed meanwhile stays. */
  private fill = ({ Attach: _, ...card }: ReadCard): void => {
    const fields = Object.entries(card).filter(([name]) => !this.valueAt(name));
    this.inputData(Object.fromEntries(fields));
  };

  override getFields(): FormEntry[] {
    return contactFields({ isRead: true });
  }

  override submit(): unknown {
    if (this.isForClue) return this.save(clueAddLinkman.addScanClues(), true);
    return this.save(clueAddLinkman.addLinkMan({ NeedCheck: true }), !this.clueID);
  }

  override renderBody(): ReactNode {
    return (
      <>
        {this.picture && <img className="card-picture" src={this.picture} alt="名片" />}
        {this.renderPart('cardIdentify', () => null, <p className="list-footer soft">正在识别名片...</p>)}
        {super.renderBody()}
      </>
    );
  }
}

export const Page = connectPage(ClueCardScanPage);
