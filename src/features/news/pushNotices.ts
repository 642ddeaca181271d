import { mustChangePassword } from '@/features/account/defaultPassword';
import { onSignOut } from '@/framework/application';
import { authProvider } from '@/framework/http/authProvider';
// What is filled in is looked at from the start, long before the first notice.
import '@/framework/filling';

let waiting: string | undefined;

/**
 * Opens the push notice that the shell has handed over, once somebody is signed in, with a password of their own. The
 * home page calls it too, so a notice that came before the sign-in opens after it.
 */
export async function openWaitingNotice(): Promise<void> {
  if (!waiting || !authProvider.isSignedIn() || mustChangePassword()) return;
  const notice = waiting;
  waiting = undefined;
  let stopWatching = () => {};
  // A sign-in that the server refuses ends on the login page, and what was under way for it never settles.
  const signedOut = new Promise<boolean>(resolve => {
    stopWatching = onSignOut(() => resolve(false));
  });
  const opened = import('./openNotice').then(
    ({ openNotice }) => openNotice(notice).then(() => true),
    () => false,
  );
  const isOpened = await Promise.race([signedOut, opened]).finally(stopWatching);
  if (!isOpened) waiting ??= notice;
}

/** The shell may call before the client has anything to show. */
export function receivePushNotices(): void {
  window.openJpush ??= notice => {
    waiting = notice;
    void openWaitingNotice();
  };
}
