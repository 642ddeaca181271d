/*
 * Shows the approval pages to a signed-in user. All their routes are children of SignedIn, which
 * holds them back until the sign-in is done.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { approvalFormPreviewRoutes, approvalRoutes, approvalWechatRoutes } from '@/features/approvals/routes';
import type { Match } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { signIn } from '../signIn';

function SignedIn({ children }: { children: ReactNode }) {
  const [isReady, setReady] = useState(false);
  // The order counts: the current user is stored only after signIn has resolved, and isReady turns
  // true after both. Until then nothing is rendered.
  useEffect(() => {
    void signIn()
      .then(storeCurrentUser)
      .then(() => setReady(true));
  }, []);
  return isReady && children;
}

export default {
  title: '审批',
  pages: {
    审批: '/approval',
    我发起的审批: '/workflow/2',
    审批表单预览: '/preview?flowID=6103&flowName=费用报销',
  },
  routes: (match: Match) => (
    <SignedIn>
      {approvalRoutes(match)}
      {approvalWechatRoutes(match)}
      {approvalFormPreviewRoutes(match)}
    </SignedIn>
  ),
};
