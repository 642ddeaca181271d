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

/** Renders again when what this reads has become another. */
export const useReading = <T extends string | number | boolean | undefined>(
  form: OpenForm,
  read: () => T,
): T => useSyncExternalStore(form.subscribe, read);

/**
 * Whether one of these items shows; nothing until one has. Files end with their field, so what has been shown stays,
 * out of sight.
 */
export function useAnyShown(form: OpenForm, items: readonly TemplateItem[]): boolean | undefined {
  const isShown = useReading(form, () => hasContent(form, items));
  const wasShown = useRef(isShown);
  wasShown.current ||= isShown;
  return wasShown.current ? isShown : undefined;
}
