import type { Plugin } from 'vite';
import { Backend } from './backend.ts';
import { mapKey } from './controllers/control.ts';
import { defaultPassword, groups, type Person } from './data/people.ts';

/** What the rights of a group are good for when somebody tries the client. */
const byGroup: Record<string, string> = {
  [groups.dispatcher]: '派单',
  [groups.repair]: '抢单维修',
  [groups.wareHouse]: '退回待领取的物品',
  [groups.manager]: '审批',
  [groups.addressBookEditor]: '编辑通讯录',
  [groups.couponApprover]: '审批停车券',
  [groups.patrol]: '巡检',
  [groups.office]: '行政通知',
  [groups.viewer]: '只看流程，不能处理',
};

const byPerson: Record<string, string> = {
  madongsheng: '保安首页',
  luoxiuzhen: '保洁首页',
  xuwenbo: '设备值班首页',
  mengxue: '初始密码，首次登录要修改',
  jiangyifan: '租户报修',
};

const sampleSettings = JSON.stringify({
  defaultPassword,
  map: { key: mapKey, address: 'api/Map/Index/Script' },
});

function usesOf({ GroupCodes, LoginName }: Person): string {
  const uses = [...GroupCodes.map(code => byGroup[code]), byPerson[LoginName]].filter(Boolean);
  return uses.join('、') || '报修和申请';
}

/** Serves the stand-in backend under /api, beside the client. */
export function backendPlugin(backend = new Backend()): Plugin {
  const announce = () => {
    const accounts = backend.data.people.filter(({ LoginName }) => LoginName);
    console.log('\n  示例账号：');
    for (const person of accounts) {
      const { LoginName, Password, RealName, Position } = person;
      console.log(
        `    ${LoginName.padEnd(14)} ${Password.padEnd(12)} ${RealName}  ${Position}：${usesOf(person)}`,
      );
    }
    console.log('');
  };
  return {
    name: 'stand-in-backend',
    // An answer that depends on the origin is fetched a second time by the module that needs it.
    config: () => ({ preview: { cors: false } }),
    // The settings that come with the client name no first password and no map service; the sample firm has both.
    transformIndexHtml: (_, { server }) =>
      server && [{ tag: 'script', children: `Object.assign(client, ${sampleSettings});`, injectTo: 'head' }],
    configureServer(server) {
      server.middlewares.use('/api', backend.handle);
      server.httpServer?.once('listening', () => setTimeout(announce, 300));
    },
    configurePreviewServer(server) {
      server.middlewares.use('/api', backend.handle);
    },
  };
}
