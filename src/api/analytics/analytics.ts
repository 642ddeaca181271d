/** What a user did, as the analytics service counts it. */
export interface StatisticsEvent {
  eventid: string;
  eventLabel: string;
}

/** Events by key, from their labels. The key is the event's code, unless one is given with the label. */
export function eventTable<K extends string>(
  labels: Record<K, string | [eventid: string, eventLabel: string]>,
): Record<K, StatisticsEvent> {
  // A plain string keeps the key as the code: `c_app_Myself_Logout` gives the eventid
  // `c_app_Myself_Logout`. A pair replaces it: `c_app_Myself_About` gives `aboutUs`. Pages refer
  // to the key in both cases, so a code can change without touching them.
  const entries = Object.entries<string | [string, string]>(labels).map(([key, label]) => {
    const [eventid, eventLabel] = typeof label === 'string' ? [key, label] : label;
    return [key, { eventid, eventLabel }];
  });
  return Object.fromEntries(entries);
}

/** The app's home and personal area. */
export const appStatisticsEvents = eventTable({
  c_app_homepage_Application_File: '应用文件（文件列表）',
  c_app_Myself_Sign_Submit: '我的签名管理提交',
  c_app_Myself_Feedback: '我的意见反馈',
  c_app_Myself_Wipecache: '我的清除缓存',
  c_app_homepage_Myself: '我的',
  c_app_Myself_Logout: '退出登录',
  c_app_Myself_NewMessage: ['newsNotification', '我的新消息通知'],
  c_app_Myself_About: ['aboutUs', '我的关于'],
  c_app_Myself_AaccountAndSecurity: ['accountAndSecurity', '我的账号安全'],
  c_app_Myself_Social: ['bindSocialAccounts', '绑定社交账号'],
  c_app_Myself_forgotPassword: ['forgotPassword', '忘记密码'],
  c_app_Myself_verificationCodeLogin: ['verificationCodeLogin', '验证码登录'],
  c_app_Myself_accountPasswordLogin: ['accountPasswordLogin', '账号密码登录'],
  c_app_Myself_qqBind: ['qqBind', '绑定qq'],
  c_app_Myself_weChatBind: ['weChatBind', '绑定微信'],
  c_app_Myself_weiboBind: ['weiboBind', '绑定微博'],
});

/** The shell reads the message from the address of a hidden iframe. */
function send(functionName: string, ...args: unknown[]): void {
  const frame = document.createElement('iframe');
  // The arguments travel as a JSON array, so their order is part of the message. Values must
  // survive JSON: `undefined` in the list turns into `null`, and a circular object throws here.
  frame.src = `umanalytics:${JSON.stringify({ functionName, arguments: args })}`;
  frame.style.display = 'none';
  frame.width = frame.height = '0px';
  frame.frameBorder = '0';
  // The address is set before the frame goes in, because an iframe starts to load only once it is
  // in the document.
  document.body.append(frame);
  // Taken out again at once, so that frames don't pile up with each event.
  frame.remove();
}

/**
 * Each method sends its own name as `functionName`, so renaming one here means changing the string
 * as well, and the shell has to know it. `send` returns nothing, so none of these calls yields a
 * result.
 */
export const AnalyticsBridge = {
  // Passes the name of a callback, since a function itself can't go through JSON.
  getDeviceId: (callbackName: string) => send('getDeviceId', callbackName),
  // The tuple type demands exactly three values, which are spread into separate arguments.
  onCCEvent: (...values: [unknown, unknown, unknown]) => send('onCCEvent', ...values),
  onEvent: (eventid: string) => send('onEvent', eventid),
  onEventWithLabel: (eventid: string, label: string) => send('onEventWithLabel', eventid, label),
  onEventWithParameters: (eventid: string, parameters: object) =>
    send('onEventWithParameters', eventid, parameters),
  onEventWithCounter: (eventid: string, parameters: object, counter: number) =>
    send('onEventWithCounter', eventid, parameters, counter),
  onPageBegin: (page: string) => send('onPageBegin', page),
  onPageEnd: (page: string) => send('onPageEnd', page),
  profileSignInWithPUID: (id: string) => send('profileSignInWithPUID', id),
  profileSignInWithPUIDWithProvider: (id: string, provider: string) =>
    send('profileSignInWithPUIDWithProvider', id, provider),
  profileSignOff: () => send('profileSignOff'),
};

/** Tells the analytics service; no page ever fails for it. */
export function trackEvent({ eventid, eventLabel }: StatisticsEvent): void {
  // Building the message and inserting the frame can both throw. The error is logged and goes no
  // further, so callers need no handling of their own.
  try {
    AnalyticsBridge.onEventWithLabel(eventid, eventLabel);
  } catch (failure) {
    console.error(failure);
  }
}
