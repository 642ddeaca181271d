import { application } from '@/framework/application';
import { standardReducers } from '@/framework/models';

export interface GestureState {
  checked?: boolean;
}

application.model<GestureState>({
  namespace: 'gestures',
  state: {},
  reducers: standardReducers,
  effects: {},
});
