import { randomUUID } from 'node:crypto';
import { type Backend, type Controllers, Refusal } from '../backend.ts';
import type { Person } from '../data/people.ts';

function issueToken(backend: Backend, user?: Person) {
  const id = randomUUID();
  const token = { text: `Bearer ${id}`, user, refresh: randomUUID(), expires: Date.now() + 8 * 3600_000 };
  backend.tokens.set(token.text, token);
  return { access_token: id, refresh_token: token.refresh, id_token: token.text, uid: user?.ID };
}

export const account: Controllers = {
  'OAuth2/Authorization': {
    'GET access_token': ({ backend, query }) => {
      if (query.get('grant_type') === 'client_credentials') return issueToken(backend);
      throw new Refusal('不支持的授权方式');
    },
  },
};
