/*
 * Turns a recognised business card into an editable contact form. Mounting does what the parent
 * page does and also asks for the card, whose fields are filled in once they arrive. Submitting
 * then forks: with a project in the route the contact is saved to it, otherwise the entries are
 * handed to the form for a new project. The hand-over goes through the projectadd model.
 */
import type { ReactNode } from 'react';
import { CardScanOrigin } from '@/api/clues/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { readingCard, ScannedCard } from '@/shared/ScannedCard';
import { fieldsOfCard, type ReadCard } from '@/shared/scanCard';
import { projectAddLinkman } from '../models/projectAddLinkman';
import { projectadd } from '../models/projectadd';
import { ProjectAddLinkmanPage } from './ProjectAddLinkmanPage';

/** Shows what was read on a business card. Once it is right, it becomes a contact person of the project, or a project. */
export class ProjectCardScanResultPage extends ProjectAddLinkmanPage {
  override headerContent = '名片识别结果';
  private readonly isForProject = Number(this.props.match!.params.type) === CardScanOrigin.FROMCLUES;

  override componentDidMount(): void {
    super.componentDidMount();
    // fieldsOfCard also gets valueAt, so it can consult what the form holds at the moment the card
    // arrives.
    const fill = (card: ReadCard) => this.inputData(fieldsOfCard(card, this.valueAt));
    void this.dispatch(projectAddLinkman.cardIdentify(undefined, { callback: fill }));
  }

  override submit(): unknown {
    if (this.projectID) {
      const action = projectAddLinkman.addLinkMan({ NeedCheck: true });
      return this.send(action, { creates: true, done: '保存成功' });
    }
    // With neither a project nor the matching origin there is nowhere to go, and nothing happens.
    if (!this.isForProject) return undefined;
    // The project's detail and the raw reading are taken out, so that `scanned` holds the
    // contact's entries and, of the card, just its Attach. It has to be stored before goTo,
    // because the next page reads it while mounting.
    const { projectDetail: _, cardIdentify, ...contact } = this.store;
    void this.dispatch(projectadd.input({ scanned: { ...contact, Attach: cardIdentify?.Attach } }));
    this.goTo('addProject');
    return undefined;
  }

  override renderBody(): ReactNode {
    return (
      <>
        <ScannedCard>{this.renderPart('cardIdentify', () => null, readingCard)}</ScannedCard>
        {super.renderBody()}
      </>
    );
  }

  override renderFooter(): ReactNode {
    const text = this.projectID ? '保存' : '下一步';
    return <Foot buttons={[{ text, onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ProjectCardScanResultPage);
