import { authProvider } from '@/framework/http/authProvider';

let waiting: string | undefined;

/**
 * Opens the push notice that the shell has handed over, once somebody is signed in. The home page calls it too, so a
 * notice that came before the sign-in opens after it.
 */
export async function openWaitingNotice(): Promise<void> {
  if (!waiting || !authProvider.isSignedIn()) return;
  const notice = waiting;
  const { session } = authProvider;
  waiting = undefined;
  const isOpened = await import('./openNotice').then(
    ({ openNotice }) => openNotice(notice).then(() => true),
    () => false,
  );
  // Without a network its page can't be found, and a sign-in that the server refuses ends on the login page.
  if (!isOpened || session !== authProvider.session) waiting ??= notice;
}

/** The shell may call before the client has anything to show. */
export function receivePushNotices(): void {
  window.openJpush ??= notice => {
    waiting = notice;
    void openWaitingNotice();
  };
}
