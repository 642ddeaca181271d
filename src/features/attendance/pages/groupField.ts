import type { SearchSelectOptions } from '@/shared/pages/formFields';

/** Chooses among the groups that clock in. */
export const groupField = (onChange: SearchSelectOptions['onChange'], label?: string) =>
  ({
    type: 'searchSelect',
    title: '考勤班组',
    required: true,
    api: 'Q7415SheduleSet/Q7415ClassGroupSet/GetPaged',
    params: { Type: 2 },
    rowLabel: 'GroupName',
    labelAttr: 'GroupName',
    valueAttr: 'GroupID',
    label,
    onChange,
  }) as const;
