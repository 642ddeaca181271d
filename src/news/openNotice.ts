import { refreshAppBadge } from '@/shared/counters';
import { resolveNotificationRoute } from './notificationRoute';

/** What the shell hands over as JSON. */
interface PushNotice {
  url?: string;
  tablename?: string;
}

function readNotice(text: string): PushNotice {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}

/** Shows the record that a push notice is about. One that leads nowhere changes nothing. */
export async function openNotice(text: string): Promise<void> {
  const { url, tablename } = readNotice(text);
  const route = await resolveNotificationRoute(url, tablename);
  if (!route) return;
  window.location.hash = `#/home/${route}`;
  await refreshAppBadge(-1).catch(() => {});
}
