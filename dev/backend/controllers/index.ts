import type { Controllers } from '../backend.ts';
import { account } from './account.ts';
import { contacts } from './contacts.ts';
import { documents } from './documents.ts';
import { files } from './files.ts';
import { flowstate } from './flowstate.ts';
import { home } from './home.ts';
import { shared } from './shared.ts';
import { stock } from './stock.ts';
import { workorder } from './workorder.ts';

/** Each file holds the controllers of one feature; the actions of a controller may stand in several. */
const features = [account, contacts, documents, files, flowstate, home, shared, stock, workorder];

export const controllers: Controllers = {};
for (const [path, actions] of features.flatMap(Object.entries<Controllers[string]>)) {
  controllers[path] = { ...controllers[path], ...actions };
}
