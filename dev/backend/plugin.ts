import type { Connect, Plugin } from 'vite';
import { Backend } from './backend.ts';
import { mapKey } from './controllers/control.ts';
import { leasingRoleOf } from './data/leasingTeam.ts';
import { defaultPassword, groups, nameOf, type Person } from './data/people.ts';

/** What the rights of a group are good for when somebody tries the client. */
const byGroup: Record<string, string> = {
  [groups.dispatcher]: '派单',
  [groups.repair]: '抢单维修',
  [groups.wareHouse]: '退回待领取的物品',
  [groups.manager]: '审批',
  [groups.addressBookEditor]: '编辑通讯录',
  [groups.couponApprover]: '审批停车券',
  [groups.patrol]: '接收告警',
  [groups.office]: '行政首页',
  [groups.viewer]: '只看流程，不能处理',
};

const byPerson: Record<string, string> = {
  madongsheng: '巡更、保安首页',
  luoxiuzhen: '保洁首页',
  xuwenbo: '巡检、设备值班首页',
  mengxue: '初始密码，首次登录要修改',
  jiangyifan: '租户报修',
  liangqihang: '不属于任何部门',
  waibao01: '只有登录名',
};

const sampleSettings = JSON.stringify({
  defaultPassword,
  map: { key: mapKey, address: 'api/Map/Index/Script' },
});

const isLeasing = (person: Person): boolean => leasingRoleOf(person).codes.length > 0;

/** What an account is there to be tried for. */
export function usesOf(person: Person): string {
  const { GroupCodes, LoginName } = person;
  const uses = [...GroupCodes.map(code => byGroup[code]), byPerson[LoginName], isLeasing(person) && '招商'];
  return uses.filter(Boolean).join('、') || '报修和申请';
}

/** The page tells where its phone is: the server may run by another clock, as in a container. */
const tellTimeZone =
  "document.cookie = 'timeZone=' + Intl.DateTimeFormat().resolvedOptions().timeZone + '; path=/';";

/** Has the backend go by the clock of the first phone. */
export function followPhone(backend: Backend): Connect.NextHandleFunction {
  let isSettled = false;
  return ({ headers }, _, next) => {
    const timeZone = /\btimeZone=([\w/+-]+)/.exec(headers.cookie ?? '')?.[1];
    if (timeZone && !isSettled) {
      isSettled = true;
      if (timeZone !== Intl.DateTimeFormat().resolvedOptions().timeZone) backend.moveTo(timeZone);
    }
    next();
  };
}

/** Serves the stand-in backend under /api, beside the client. */
export function backendPlugin(backend = new Backend()): Plugin {
  const announce = (address = '/') => {
    const accounts = backend.data.people.filter(({ LoginName }) => LoginName);
    console.log('\n  示例账号：');
    for (const person of accounts) {
      const { LoginName, Password, Position } = person;
      console.log(
        `    ${LoginName.padEnd(14)} ${Password.padEnd(12)} ${nameOf(person)}  ${Position}：${usesOf(person)}`,
      );
    }
    const gallery = `${address}dev/gallery/index.html`;
    console.log(`\n  招商、客户、走访、合同、费用和审批没有入口，在这里打开：${gallery}`);
    console.log('  在地址后面加上“?as=zouminghui”这样的账号，就换成别人\n');
  };
  return {
    name: 'stand-in-backend',
    // An answer that depends on the origin is fetched a second time by the module that needs it.
    config: () => ({ preview: { cors: false } }),
    // The settings that come with the client name no first password and no map service; the sample firm has both.
    transformIndexHtml: (_, { server }) =>
      server && [
        {
          tag: 'script',
          children: `Object.assign(client, ${sampleSettings});\n${tellTimeZone}`,
          injectTo: 'head',
        },
      ],
    configureServer(server) {
      server.middlewares.use('/api', followPhone(backend));
      server.middlewares.use('/api', backend.handle);
      server.httpServer?.once('listening', () =>
        setTimeout(() => announce(server.resolvedUrls?.local[0]), 300),
      );
    },
    configurePreviewServer(server) {
      server.middlewares.use('/api', backend.handle);
    },
  };
}
