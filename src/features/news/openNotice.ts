import { flushSync } from 'react-dom';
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

/** Shows the record that a push notice is about. One that leads nowhere changes nothing. */
export async function openNotice(text: string): Promise<void> {
  const { url, tablename } = readNotice(text);
  const route = await resolveNotificationRoute(url, tablename);
  if (!route) return;
  const [path] = route.split('?');
  // Its page may be open since an earlier notice, and would go on showing how things were then.
  if (history.location.pathname === `/home/${path}`) flushSync(() => history.replace('/home'));
  window.location.hash = `#/home/${route}`;
  await refreshAppBadge(-1).catch(() => {});
}
