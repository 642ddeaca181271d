/*
 * Keeps the single flag `checked` in the store; without effects, it changes through the standard
 * reducers.
 */
import { application } from '@/framework/application';
import { standardReducers } from '@/framework/models';
import { AccountNamespace } from '../namespaces';

export interface GestureState {
  checked?: boolean;
}

application.model<GestureState>({
  namespace: AccountNamespace.gestures,
  state: {},
  reducers: standardReducers,
  effects: {},
});
