import type { ReactNode } from 'react';
import type { DiscernedVoice } from '@/api/projects/records';
import { Foot } from '@/components/Foot';
import { formatDate, formatToday } from '@/framework/utils/dates';
import { type Check, Validators } from '@/framework/validators';
import { FormPage } from '../pages/FormPage';
import type { FormCheckItem, FormEntry } from '../pages/formFields';
import type { TagOption } from '../pages/tags';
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
  [methodClass]?: TagOption[];
}

/** Blanks alone say nothing; what stands around a text goes out with it. */
const required: Check = input => Validators.required({ ...input, value: String(input.value ?? '').trim() });

/** Writes a follow-up, or as a manager an instruction. The page says which fields it has, and in which order they are asked for. */
export abstract class FollowUpFormPage<S extends object> extends FormPage<S & FollowUpFormState> {
  override inModel = true;

  /** Offers the ways to reach a customer, and begins with the first. */
  protected loadMethods(): void {
    const begin = (tags: Record<string, TagOption[]>) => {
      const [first] = tags[methodClass];
      if (first && !this.getState('TrackMethodCode'))
        this.inputAt({ TrackMethodCode: first.value, TrackMethod: first.label });
    };
    void this.getTags({ codes: methodClass, callback: begin });
  }

  protected readonly methodField: FormEntry = {
    type: 'select',
    title: '跟踪方式',
    required: true,
    dataAttr: methodClass,
    valueAttr: 'TrackMethodCode',
    labelAttr: 'TrackMethod',
  };

  protected get dateField(): FormEntry {
    return {
      type: 'date',
      title: '跟踪日期',
      required: true,
      attr: 'editeTrackingDate',
      placeholder: '请选择',
      onOk: day => this.inputAt({ editeTrackingDate: `${formatDate(day)} ${formatToday('hh:mm')}` }),
    };
  }

  protected renderText(title: string, subject?: string): FormEntry {
    const attr = 'editeTrackingCotent';
    return (
      <DictatedText
        key={attr}
        {...{ title, subject }}
        text={this.getState(attr)}
        fault={this.faultAt(title, attr)}
        onChange={text => this.inputAt({ [attr]: text })}
        onHear={(heard, attach) => this.inputAt({ [attr]: (this.getState(attr) ?? '') + heard, attach })}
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

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}
