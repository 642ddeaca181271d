import { cloneElement, type ReactElement, useRef } from 'react';
import type { FormField } from './formFields';

const mark = 'files ';

/** The React key of a field with files. It doesn't depend on the position, as fields before it may come and go. */
export const fileFieldKey = ({ type, title, ...more }: FormField): string =>
  `${mark}${type} ${title} ${'customType' in more ? more.customType : ''}`;

/** The parts of a form. Fields with files are hidden when a condition takes them away: an unmount would end uploads. */
export function FieldParts({ parts }: { parts: readonly ReactElement[] }) {
  const withFiles = useRef(new Map<string, ReactElement>()).current;
  const hidden = new Map(withFiles);
  for (const part of parts) {
    hidden.delete(part.key!);
    if (part.key!.startsWith(mark)) withFiles.set(part.key!, part);
  }
  return [
    ...parts,
    ...[...hidden.values()].map(part =>
      cloneElement(part as ReactElement<{ hidden?: boolean }>, { hidden: true }),
    ),
  ];
}
