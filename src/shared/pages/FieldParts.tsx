import { cloneElement, type ReactElement, useRef } from 'react';
import type { FormField } from './formFields';

const mark = 'files ';

/** Tells a field of files wherever it stands: others may come and go before it. */
export const fileFieldKey = ({ type, title, ...more }: FormField): string =>
  `${mark}${type} ${title} ${'customType' in more ? more.customType : ''}`;

/** The parts of a form. What holds files stays, out of sight, when a condition takes it away: they would end with it. */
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
