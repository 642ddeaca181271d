import type { ReactNode } from 'react';
import { NavBar } from '@/framework/frame/NavBar';
import { device } from '@/framework/utils/device';

/** The title of a picker, with a way back. WeChat has a bar of its own over it. */
export const PickerBar = ({ onBack, children }: { onBack: () => void; children: ReactNode }) =>
  device.versions.weChat ? null : (
    <NavBar back onBack={onBack}>
      {children}
    </NavBar>
  );
