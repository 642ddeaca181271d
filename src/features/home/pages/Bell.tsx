import bell from '@tabler/icons/outline/bell.svg?raw';
import { Tap } from '@/components/Tap';
import { Icon } from '@/framework/frame/Icon';
import { useCount } from '@/shared/counters';

/** Leads to the messages, and shows whether there are new ones. */
export const Bell = ({ onClick }: { onClick: () => void }) => (
  <Tap className="adm-nav-bar-right" aria-label="消息" onClick={onClick}>
    <Icon svg={bell}>
      {useCount('noticeNum') ? <b className="adm-badge adm-badge-fixed adm-badge-dot" /> : null}
    </Icon>
  </Tap>
);
