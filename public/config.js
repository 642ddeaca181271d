// The settings of this installation. The README lists them all.
var server = {
  url: 'api/',
  auth: { oauth2Url: 'OAuth2/Authorization', anonymousLogin: true, autoLogin: true, autoRefreshToken: true },
  apiKey: { apiKey: 'workbench', secret: 'workbench' },
  apiVersion: 9,
  openVisit: true,
  rid: 'WORK*BENCH-CLIENT-01',
};

/**
 * `var` at the top level of a classic script also makes this `window.client`, which is where the
 * Android bridge code looks for `androidBridge`. There is no such entry here, so that code falls
 * back to an object called `nativeBridge` and an event called `nativeBridgeReady`. Declared with
 * `const` or `let`, the object would not be reachable through `window`.
 */
var client = {
  productName: '物业工作台',
  firmSettings: {
    qcName: '澜湾物业服务有限公司',
    wyglcTel: '0571-88160110',
    wyglcMobile: '13800138110',
    guardLoginNames: ['madongsheng'],
    cleanerLoginNames: ['luoxiuzhen'],
    equipmentDutyLoginNames: ['xuwenbo'],
  },
  attendanceRepairUsers: ['陈志远', '吴海峰', '周敏', '沈嘉宁', '马东升'],
  tenantRepairContact: { name: '周敏', id: 1003 },
  attendanceSite: { longitude: 120.2105, latitude: 30.2084 },
  cameraKit: 'api/Video/Clip/Get/cameraPlayer.js',
  showheader: true,
  tabBar: {
    items: [
      { type: 'home', title: '首页', icon: 'home', path: '/home' },
      { type: 'workorderCenter', title: '工单', icon: 'gongdan', path: '/workorderCenter' },
      { type: 'contact', title: '通讯录', icon: 'newren', path: '/home/addressBook' },
      { type: 'news', title: '消息', icon: 'xiaoxi', path: '/news' },
      { type: 'my', title: '我的', icon: 'wode', path: '/my' },
    ],
  },
};
