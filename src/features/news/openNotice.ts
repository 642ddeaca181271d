import { flushSync } from 'react-dom';
import { confirmDialog } from '@/components/asking';
import { isFillingIn } from '@/framework/filling';
import { history } from '@/framework/history';
import { refreshAppBadge } from '@/shared/counters';
import { resolveNotificationRoute } from './notificationRoute';

const textOf = (value: unknown): string | undefined => (typeof value === 'string' ? value : undefined);

/** The shell hands over whatever the push service has sent. */
function readNotice(text: string): { url?: string; tablename?: string } {
  try {
    const { url, tablename } = JSON.parse(text) ?? {};
    return { url: textOf(url), tablename: textOf(tablename) };
  } catch {
    return {};
  }
}

const question = '正在填写的内容还没有提交，打开消息后会丢失。确定打开吗？';

/** Shows the record that a push notice is about. One that leads nowhere changes nothing. */
export async function openNotice(text: string): Promise<void> {
  const { url, tablename } = readNotice(text);
  const route = await resolveNotificationRoute(url, tablename);
  if (!route || (isFillingIn() && !(await confirmDialog({ text: question })))) return;
  const address = `/home/${route}`;
  if (history.location.pathname === address.split('?')[0]) {
    // The page is open since an earlier notice, and would go on showing how things were then.
    flushSync(() => history.replace('/home'));
    history.replace(address);
  } else {
    window.location.hash = `#${address}`;
  }
  await refreshAppBadge(-1).catch(() => {});
}
