import { createContext, useContext, useRef, useSyncExternalStore } from 'react';
import type { TriggerEvent } from '@/api/flowstate/records';
import type { FormHost } from '../FormHost';
import type { OpenForm } from '../OpenForm';
import { hasContent } from '../shown';
import type { TemplateItem } from '../template';

/** What a list of choices is open for. */
export interface Choosing {
  code: string;
  item: TemplateItem;
  /** Without one, the choices stand in the template. */
  trigger?: TriggerEvent;
}

interface FormContextValue {
  form: OpenForm;
  host: FormHost;
  choose: (choosing: Choosing) => void;
}

export const FormContext = createContext<FormContextValue>(undefined!);

export const useForm = (): FormContextValue => useContext(FormContext);

/** Reads a value from the form, and renders again when it has changed. */
export const useReading = <T extends string | number | boolean | undefined>(
  form: OpenForm,
  read: () => T,
): T => useSyncExternalStore(form.subscribe, read);

/**
 * Whether one of these items is shown; undefined as long as none was. Later on they are hidden and not unmounted, or
 * uploads in them would end.
 */
export function useAnyShown(form: OpenForm, items: readonly TemplateItem[]): boolean | undefined {
  const isShown = useReading(form, () => hasContent(form, items));
  const wasShown = useRef(isShown);
  wasShown.current ||= isShown;
  return wasShown.current ? isShown : undefined;
}
