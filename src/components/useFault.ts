import { useState } from 'react';
import { toast } from '@/framework/toast';

/**
 * The fault of a dialog's field. It is told, and shown at the field until that is changed. The second function takes
 * the fault, or nothing when all is well, and answers whether it is.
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
