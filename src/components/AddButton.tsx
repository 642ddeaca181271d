/*
 * Shows a plus icon in a labelled button that floats over the page, and hands each tap to the
 * caller.
 */
import plus from '@tabler/icons/outline/plus.svg?raw';
import { FloatingButton } from '@/components/FloatingButton';
import { Icon } from '@/framework/frame/Icon';

export const AddButton = ({ onTap }: { onTap: () => void }) => (
  <FloatingButton show>
    <button type="button" aria-label="添加" onClick={onTap}>
      <Icon svg={plus} />
    </button>
  </FloatingButton>
);
