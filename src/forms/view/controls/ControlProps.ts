import type { FormControl } from '@/api/flowstate/records';
import type { FormHost } from '../../FormHost';
import type { OpenForm } from '../../OpenForm';
import type { FieldView } from '../../shown';
import type { TemplateItem } from '../../template';
import type { Choosing } from '../useForm';

/** What a field of any kind is drawn from. */
export interface ControlProps {
  form: OpenForm;
  host: FormHost;
  choose: (choosing: Choosing) => void;
  code: string;
  control: FormControl;
  item: TemplateItem;
  view: FieldView;
  /** The props of its `FormRow` or `FormBlock`. */
  row: { title?: string; required: boolean; fault?: string };
}
