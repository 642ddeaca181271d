import { onSignOut } from '@/framework/application';
import type { Id } from '@/framework/http/HttpService';
import type { FlowVariable, StateRecord } from './records';
import { stateFlowProcessService } from './services';

type OpenState = [record: StateRecord, variables?: FlowVariable[]];

/** Long enough for a page to open over a bad network. What is older may have changed meanwhile. */
const lifetime = 20_000;

let ahead: { id: Id; state: Promise<OpenState | undefined> } | undefined;

const forget = () => {
  ahead = undefined;
};
onSignOut(forget);

export const askState = (StateID: Id): Promise<OpenState> =>
  Promise.all([
    stateFlowProcessService.getState({ StateID }),
    stateFlowProcessService.getStateVariables({ StateID }),
  ]);

/** Loads the request of a page that is about to open. The page itself asks for it only when its own record is there. */
export function openStateAhead(id?: Id): void {
  if (!id) return;
  const asked = { id, state: askState(id).catch(() => undefined) };
  ahead = asked;
  setTimeout(() => ahead === asked && forget(), lifetime);
}

/** The request with its variables. */
export async function openState(id: Id): Promise<OpenState> {
  const asked = ahead;
  if (asked?.id !== id) return askState(id);
  forget();
  return (await asked.state) ?? askState(id);
}
