import { type ReactNode, useEffect, useState } from 'react';
import { approvalFormPreviewRoutes, approvalRoutes, approvalWechatRoutes } from '@/features/approvals/routes';
import type { Match } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { signIn } from '../signIn';

/** Who is signed in stands in the address, so that a test can be several people: `?as=zhoumin`. */
function SignedIn({ children }: { children: ReactNode }) {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const name = new URLSearchParams(window.location.hash.split('?')[1]).get('as') ?? 'chenzhiyuan';
    void signIn(name)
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
