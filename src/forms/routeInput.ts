import { settle } from './change';
import { chosen } from './choices';
import type { OpenForm } from './OpenForm';
import { subTotal } from './totals';

/** What a route shows with what it already has. */
const keptCodes = ['TQWorkOrder_TransformReason'];
const keptRepairCodes = [
  ...keptCodes,
  '0a9c4838-dd1b-440b-83fe-93255058e390',
  'TQWorkOrder_NewPrincipalUser',
];

/** Empties the fields that a route asks for: an earlier answer must not pass for the one to this question. */
export function startRouteInput(form: OpenForm, routeID: number): void {
  const { FlowCode, Process } = form.record.Flow;
  const kept = FlowCode === 'WorkOrder_weixiu' ? keptRepairCodes : keptCodes;
  const permissions = Process.Routes?.find(route => route.RouteID === routeID)?.Permissions ?? [];
  const asked = permissions.flatMap(({ ControlCode: code, IsEditable }) =>
    IsEditable && !kept.includes(code) ? code : [],
  );
  for (const code of asked) {
    form.write({ code, editable: true });
    const emptied = chosen(form, code).filter(patch => !kept.includes(patch.code));
    // Behind the pattern of a column there may be what all rows stand for.
    if (form.isColumn(code)) form.write({ code, Value: '' });
    else if (form.control(code)?.Value) settle(form, emptied);
    // A total that was entered by hand doesn't become 0.
    else for (const patch of emptied) form.write(patch);
  }
  // Rows stay, as does all that is not asked for, and so does what they add up to.
  for (const { ControlCode: code } of form.patterns) {
    const isFilled = form.cellsOf(code).some(cell => form.control(cell)?.Value);
    const sums = isFilled ? [...subTotal(form, code)].filter(sum => asked.includes(sum.code)) : [];
    settle(form, sums);
  }
  // Whoever made the request may have had no need of a field, or no choice in it.
  for (const { ControlCode: code, hide, disabled } of form.form.Controls) {
    if ((hide || disabled) && form.permission(code)?.IsEditable)
      form.write({ code, hide: false, disabled: false });
  }
}
