import type { ReactElement, ReactNode } from 'react';
import type { DiscernedVoice } from '@/api/projects/records';
import { rentalProjectDiscernService } from '@/api/projects/services';
import { voiceForm } from '@/api/shared/uploads';
import { Foot } from '@/components/Foot';
import { toast } from '@/framework/toast';
import { formatDate, formatToday } from '@/framework/utils/dates';
import { type Check, Validators } from '@/framework/validators';
import { FormPage } from '../pages/FormPage';
import type { FormCheckItem, FormEntry } from '../pages/formFields';
import type { TagOption } from '../pages/tags';
import { attempt, hear } from '../voice/hear';
import { DictatedText, longestText } from './DictatedText';

/** The ways to reach a customer. */
const methodClass = 'MERCHANTS/genzfs';

export interface FollowUpFormState {
  /** What is followed up. */
  editeTrackingName?: string;
  TrackMethodCode?: string;
  TrackMethod?: string;
  editeTrackingDate?: string;
  editeTrackingCotent?: string;
  /** The recording that was dictated last. */
  attach?: DiscernedVoice['Attach'];
  /** What was dictated and is not in the text yet. */
  unheard?: readonly File[];
  /** The server is turning it into text. */
  isConverting?: boolean;
  [methodClass]?: TagOption[];
}

const converting = '正在解析语音，请稍等';

/** Blanks alone say nothing; what stands around a text goes out with it. */
const required: Check = input => Validators.required({ ...input, value: String(input.value ?? '').trim() });

/** Writes a follow-up, or as a manager an instruction. The page says which fields it has, and in which order they are asked for. */
export abstract class FollowUpFormPage<S extends object> extends FormPage<S & FollowUpFormState> {
  override inModel = true;

  /** Offers the ways to reach a customer, and begins with the one that is named already, or with the first. */
  protected loadMethods(): void {
    const begin = (tags: Record<string, TagOption[]>) => {
      if (this.getState('TrackMethodCode')) return;
      const methods = tags[methodClass];
      const method = methods.find(({ label }) => label === this.getState('TrackMethod')) ?? methods[0];
      if (method) this.inputAt({ TrackMethodCode: method.value, TrackMethod: method.label });
    };
    void this.getTags({ codes: methodClass, callback: begin });
  }

  protected readonly methodField: FormEntry<keyof FollowUpFormState> = {
    type: 'select',
    title: '跟踪方式',
    required: true,
    dataAttr: methodClass,
    valueAttr: 'TrackMethodCode',
    labelAttr: 'TrackMethod',
  };

  protected get dateField(): FormEntry<keyof FollowUpFormState> {
    return {
      type: 'date',
      title: '跟踪日期',
      required: true,
      attr: 'editeTrackingDate',
      placeholder: '请选择',
      onOk: day => this.inputAt({ editeTrackingDate: `${formatDate(day)} ${formatToday('hh:mm')}` }),
    };
  }

  /** Puts what was dictated after the text as it is by then. Until that has succeeded the recording stays. */
  private convert = async (recording: File): Promise<void> => {
    const others = this.without(recording);
    this.inputAt({ isConverting: true, unheard: [...others, recording] });
    try {
      const { ResponseData, Attach } = await rentalProjectDiscernService.getDiscernVoice(
        voiceForm(recording),
      );
      const text = (this.getState('editeTrackingCotent') ?? '') + (ResponseData?.returnData ?? '');
      this.inputAt({ editeTrackingCotent: text, attach: Attach, unheard: others });
    } finally {
      this.inputAt({ isConverting: false });
    }
  };

  private without(recording: File): File[] {
    return (this.getState('unheard') ?? []).filter(each => each !== recording);
  }

  protected renderText(title: string, subject?: string): ReactElement {
    const attr = 'editeTrackingCotent';
    return (
      <DictatedText
        key={attr}
        {...{ title, subject }}
        text={this.getState(attr)}
        fault={this.faultAt(title, attr)}
        onChange={text => this.inputAt({ [attr]: text })}
        onSpeak={() => hear(this.convert)}
        converting={this.getState('isConverting') ? converting : undefined}
        unheard={this.getState('unheard')}
        onHearAgain={recording => attempt(() => this.convert(recording))}
        onDrop={recording => this.inputAt({ unheard: this.without(recording) })}
      />
    );
  }

  /** What must be filled in, by the names of the fields and where they are kept. */
  protected requires(fields: Record<string, keyof FollowUpFormState>): FormCheckItem[] {
    return Object.entries(fields).map(([text, attr]) => ({
      text,
      attr,
      checks: attr === 'editeTrackingCotent' ? [required, Validators.maxLength(longestText)] : [required],
    }));
  }

  /** What was dictated belongs to the text: nothing is saved without it. */
  override check(items?: FormCheckItem[]): boolean {
    if (!this.getState('unheard')?.length) return super.check(items);
    toast.fail(this.getState('isConverting') ? converting : '还有语音没有转成文字，请重新识别或删除', 2);
    return false;
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}
