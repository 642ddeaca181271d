import { userUnitService } from '@/api/account/services';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { standardReducers } from '@/framework/models';

/** The units that the person who is signed in belongs to. */
application.model<{ units?: unknown[] }>({
  namespace: 'mycompany',
  state: {},
  reducers: standardReducers,
  effects: {
    getUserUnits: loading(async (_, { call, put }) => {
      put({ type: 'input', data: { units: await call(userUnitService.getUserUnits) } });
    }),
  },
});
