import type { Controllers } from '../backend.ts';
import { account } from './account.ts';
import { files } from './files.ts';

/** Each file holds the controllers of one feature; the actions of a controller may stand in several. */
const features = [account, files];

export const controllers: Controllers = {};
for (const [path, actions] of features.flatMap(Object.entries<Controllers[string]>)) {
  controllers[path] = { ...controllers[path], ...actions };
}
