import { useRef } from 'react';
import type { ControlProps } from './controls/ControlProps';
import { blur, focus, opensOnTap, tap } from './events';

/** For text that is typed. Where there is a list as well, the first tap opens that, and the next one types. */
export function useTyping(props: ControlProps) {
  const { form, code, item } = props;
  const step = useRef<'offered' | 'typing'>(undefined);
  return {
    onFocus: () => {
      if (step.current) step.current = 'typing';
      else if (focus(props, code, item)) step.current = 'offered';
    },
    onClick: () => {
      if (step.current || !opensOnTap(form, code)) return;
      step.current = 'offered';
      tap(props, code, item);
    },
    onBlur: () => {
      // A list that opens takes the focus away, too.
      if (step.current === 'typing') step.current = undefined;
      blur(props, code);
    },
  };
}
