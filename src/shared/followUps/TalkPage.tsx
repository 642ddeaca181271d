import type { ReactNode } from 'react';
import { confirmDialog } from '@/components/asking';
import { mayHaveArrived } from '@/framework/http/failures';
import type { Action, Answering } from '@/framework/models';
import { toast } from '@/framework/toast';
import { noteWork } from '@/framework/underWay';
import { CommonDetailPage } from '../pages/CommonDetailPage';
import { againQuestion } from '../pages/Sending';
import { attempt, hear } from '../voice/hear';
import { type KeptVoice, newVoice, sendVoice } from '../voice/keptVoices';
import { VoiceLayer } from '../voice/VoiceLayer';
import { addressOf, type FollowUp, type FollowUpThread } from './followUps';
import { TalkBar, type TalkMenuEntry } from './TalkBar';
import { UnsentVoices } from './UnsentVoices';

export interface TalkState {
  /** True while a text is being typed; otherwise the bar records speech. */
  inputType?: boolean;
  /** What has been typed, by the ID of what it answers: it reaches nobody else. */
  drafts?: Readonly<Partial<Record<number, string>>>;
  /** The reply that is being answered. */
  replyItem?: FollowUp;
  /** The server is turning speech into text. */
  isTranslating?: boolean;
}

export interface TalkTexts {
  /** The text that leads whoever is in charge to the form of a follow-up. */
  add: string;
  /** The placeholder for everybody else. */
  answer: string;
  /** The beginning of the placeholder while somebody is being answered, before the name. */
  answerTo: string;
  /** While there is nothing to answer: the placeholder, and the messages for a tap and for a recording. */
  none: string;
  nothingToAnswer: string;
  nobodyToAnswer: string;
  /** The message for an empty text, if it is not the one for blanks. */
  missing?: string;
}

const blank = '内容不能为空';

/**
 * The page of a record that people follow up and talk about. Its page says what there is, in which words, and how an
 * answer is sent; the bar at its foot keeps text and addressee together until the answer has arrived.
 */
export abstract class TalkPage<
  S extends object = Record<string, unknown>,
  M = unknown,
  R = M,
> extends CommonDetailPage<S & TalkState> {
  protected abstract readonly talkTexts: TalkTexts;

  /** The newest first. */
  protected abstract getThreads(): readonly FollowUpThread<M, R>[];
  /** Sends what was typed. */
  protected abstract write(text: string, to: FollowUp): Action & Answering<unknown>;
  /** Sends what was spoken: a new follow-up where nobody is answered. */
  protected abstract say(recording: File, to?: FollowUp): Action & Answering<unknown>;
  /** Shows what has arrived. */
  protected abstract reload(): unknown;

  /** Whether the user adds follow-ups; others only answer them. */
  protected isInCharge(): boolean {
    return false;
  }

  protected addFollowUp(): void {}

  protected getTalkMenu(): readonly TalkMenuEntry[] {
    return [];
  }

  protected answer = (replyItem?: FollowUp): void => {
    const former = this.getState('replyItem');
    if (!replyItem && former) this.draft(former, undefined);
    this.inputAt({ replyItem });
  };

  /** Without a choice an answer goes to the newest follow-up, or to the one that its text was begun for. */
  private get addressee(): FollowUp | undefined {
    const chosen = this.getState('replyItem');
    if (chosen || this.isInCharge()) return chosen;
    const threads = this.getThreads();
    const drafts = this.getState('drafts');
    return threads.find(({ ID }) => drafts?.[ID]) ?? threads[0];
  }

  private draft({ ID }: FollowUp, text: string | undefined): void {
    this.inputAt({ drafts: { ...this.getState('drafts'), [ID]: text } });
  }

  private arrived(to?: FollowUp): unknown {
    if (to && this.getState('replyItem')?.ID === to.ID) this.inputAt({ replyItem: undefined });
    return this.reload();
  }

  private sendText = (): unknown => {
    const to = this.addressee!;
    const text = this.getState('drafts')?.[to.ID];
    if (!text?.trim()) {
      toast.fail((!text && this.talkTexts.missing) || blank, 1);
      return undefined;
    }
    const after = () => {
      this.draft(to, undefined);
      this.arrived(to);
    };
    return this.send(this.write(text, to), { creates: true, about: to.ID, after });
  };

  private get about(): string {
    return `${this.namespace}/${this.id}`;
  }

  private deliver = async (voice: KeptVoice): Promise<void> => {
    const { recording, to } = voice;
    this.inputAt({ isTranslating: true });
    const sent = sendVoice(voice, () => this.dispatch(this.say(recording, to)));
    noteWork(sent);
    try {
      await sent;
      this.arrived(to);
    } catch (failure) {
      if (mayHaveArrived(failure)) this.reload();
      throw failure;
    } finally {
      this.inputAt({ isTranslating: false });
    }
  };

  private speak = (): unknown => {
    const to = this.addressee;
    return hear(recording => this.deliver(newVoice({ about: this.about, to, recording })));
  };

  private sayAgain = async (voice: KeptVoice): Promise<void> => {
    if (!voice.isUncertain || (await confirmDialog({ text: againQuestion })))
      await attempt(() => this.deliver(voice));
  };

  /** Whether a voice can be sent from here: what it answers is on show, or it is a follow-up of whoever is in charge. */
  private isSaidHere = ({ to }: KeptVoice): boolean =>
    to ? this.getThreads().some(({ ID }) => ID === addressOf(to).ParentID) : this.isInCharge();

  protected renderTalk(): ReactNode {
    const { add, answer, answerTo, none, nothingToAnswer, nobodyToAnswer } = this.talkTexts;
    const chosen = this.getState('replyItem');
    const to = this.addressee;
    const adds = !to && this.isInCharge();
    const refuse = () => toast.fail(nothingToAnswer);
    return (
      <>
        <UnsentVoices about={this.about} isSaidHere={this.isSaidHere} onAgain={this.sayAgain} />
        <TalkBar
          isTyping={this.getState('inputType')}
          onSwitch={() => this.inputAt({ inputType: !this.getState('inputType') })}
          placeholder={chosen ? answerTo + (chosen.author ?? '') : to ? answer : adds ? add : none}
          text={to && (this.getState('drafts')?.[to.ID] ?? '')}
          onType={text => to && this.draft(to, text)}
          onSend={this.sendText}
          onTapText={to ? undefined : adds ? () => this.addFollowUp() : refuse}
          holdText={chosen ? `按住说话回复${chosen.author ?? ''}` : '按住说话'}
          onSpeak={this.speak}
          refusal={to || adds ? undefined : nobodyToAnswer}
          menu={this.getTalkMenu()}
        />
        {this.getState('isTranslating') && <VoiceLayer state="converting" />}
      </>
    );
  }
}
