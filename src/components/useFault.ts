import { useState } from 'react';
import { toast } from '@/framework/toast';

/**
 * What is wrong with the field of a dialog: it is told, and stands at the field until that is changed. The second
 * function takes the fault, or nothing, and answers whether all is well.
 */
export function useFault() {
  const [fault, setFault] = useState<string>();
  const note = (found?: string): boolean => {
    if (found) toast.fail(found, 1);
    setFault(found);
    return !found;
  };
  return [fault, note] as const;
}
