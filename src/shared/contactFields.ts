import { contactTagClass, type PersonalContact } from '@/api/contactPersons/records';
import type { ModelState } from '@/framework/models';
import { pick } from '@/framework/utils/pick';
import { Validators } from '@/framework/validators';
import type { FormEntry } from './pages/formFields';

/** A contact person while it is being filled in. */
export interface ContactFields extends Partial<PersonalContact> {
  /** Values of the chosen tags, in the order of choosing, and their names. */
  linkmanChose?: string[];
  linkmanChoseLabel?: string[];
}

const { required, cellphone, email, requiredTrue } = Validators;

const ownFields = ['CompanyName', 'Position', 'FullName', 'Mobile', 'Email', 'IsShare'] as const;
/** A field of the form: nothing else is sent. */
type ContactField = (typeof ownFields)[number] | 'linkmanChose' | 'linkmanChoseLabel';

interface ContactForm {
  /** What was read from a card is taken as it stands there, mail included. */
  isRead?: boolean;
  /** The person is known by a landline alone. */
  hasNoMobile?: boolean;
}

/** The form of a contact person. */
export const contactFields = ({ isRead, hasNoMobile }: ContactForm = {}): FormEntry<ContactField>[] => [
  { title: '姓名', attr: 'FullName', placeholder: '请输入联系人姓名', required: true, checks: [required] },
  {
    title: '手机',
    name: '手机号码',
    attr: 'Mobile',
    placeholder: '请输入电话号码',
    isMobile: true,
    required: !hasNoMobile,
    checks: hasNoMobile ? [cellphone] : [required, cellphone],
  },
  { title: '公 司', attr: 'CompanyName', placeholder: '请输入公司' },
  { title: '职 位', attr: 'Position', placeholder: '请输入职位' },
  { title: '电子邮箱', attr: 'Email', checks: isRead ? undefined : [email] },
  {
    type: 'tags',
    title: '标签',
    required: true,
    checks: [requiredTrue],
    valueAttr: 'linkmanChose',
    labelAttr: 'linkmanChoseLabel',
    dataAttr: contactTagClass,
  },
  { type: 'switch', title: '是否共享联系人', attr: 'IsShare' },
];

/** What the form holds, as the server takes it. */
export const contactContent = (state: ModelState<ContactFields>): Partial<PersonalContact> => ({
  ...pick(state.toObject(), ownFields),
  TagIDs: state.get('linkmanChose')?.join(','),
  TagNames: state.get('linkmanChoseLabel')?.join(','),
});
