import {
  type FormControl,
  NodeColorTag,
  type OperateKind,
  type StateRecord,
  type WorkflowRecord,
} from '@/api/flowstate/records';
import { findNode } from './lookups';
import type { OpenForm } from './OpenForm';
import { isRichText } from './shown';

const classes: Partial<Record<NodeColorTag, string>> = {
  [NodeColorTag.green]: 'orderstatus6',
  [NodeColorTag.red]: 'orderstatus5',
  [NodeColorTag.blue]: 'orderstatus9',
  [NodeColorTag.orange]: 'orderstatus2',
  [NodeColorTag.purple]: 'orderstatus4',
  [NodeColorTag.pink]: 'orderstatus8',
  [NodeColorTag.yellow]: 'orderstatus1',
};

/** The class of the status label for the node where a request stands. */
export const nodeStatusClass = (record?: Pick<StateRecord, 'CurrentNode'> | null): string =>
  classes[record?.CurrentNode?.NodeTagID as NodeColorTag] ?? 'orderstatus7';

/** The words of an opinion, without its looks. Nothing in it is loaded or run. */
function wordsIn(html: unknown): string {
  const template = document.createElement('template');
  template.innerHTML = String(html ?? '').replace(/<(br|\/p|\/div|\/li)\b/g, '\n$&');
  return template.content.textContent!.trim();
}

/** What the node says to whoever handles the request now, such as why it came back. */
export function getTips({ record, form }: OpenForm): string {
  const valueOf = (control?: FormControl) =>
    control && isRichText(control) ? wordsIn(control.Value) : control?.Value;
  const node = findNode(record.Flow.Process.Nodes, (record as StateRecord).State?.CurNodeID);
  const parts = (node?.TipsFormats ?? []).map(({ DefaultValueType: type, DefaultValue }) =>
    type === 1
      ? DefaultValue
      : type === 0
        ? valueOf(form.Controls.find(({ ControlName }) => `单元格.${ControlName}` === DefaultValue))
        : '',
  );
  return parts.map(part => part ?? '').join('');
}

/** Whether the node lets people do this with the request. */
export const mayDo = ({ CurrentNode, PrimaryNode }: WorkflowRecord, operation: OperateKind): boolean =>
  (CurrentNode?.OperateCode ?? PrimaryNode?.OperateCodes ?? []).includes(operation);
