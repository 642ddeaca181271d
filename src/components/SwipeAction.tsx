import { SwipeAction as KitSwipeAction, type SwipeActionProps, type SwipeActionRef } from 'antd-mobile';
import { type KeyboardEvent, useRef } from 'react';

/** A row with buttons behind it. It closes again when somebody comes back from them by the keyboard. */
export function SwipeAction({ children, ...props }: SwipeActionProps) {
  const row = useRef<SwipeActionRef>(null);
  const close = ({ key }: KeyboardEvent) => key === 'Tab' && row.current!.close();
  return (
    <KitSwipeAction {...props} ref={row}>
      <div style={{ display: 'contents' }} onKeyUp={close}>
        {children}
      </div>
    </KitSwipeAction>
  );
}
