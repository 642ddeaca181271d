import { gestureState } from '@/framework/bridge';

/** Whether the shell's gesture lock is on. */
export const GestureFlag = { Modify: 1, noiModify: 0 } as const;

/** The shell may have said it as a text. */
export const isGestureOn = (): boolean => Number(gestureState.isGusture) === GestureFlag.Modify;
