import type { CSSProperties, ReactNode } from 'react';
import { getAvatarLetter } from '@/framework/utils/names';
import './Letter.css';

const Mark = ({ place, children }: { place: number; children: ReactNode }) => (
  <span className="letter" style={{ '--letter': place } as CSSProperties} aria-hidden>
    {children}
  </span>
);

interface LetterProps {
  name?: string;
  /** The one that the server gives. */
  letter?: string;
}

/** Stands for a person without a picture: the first letter of the name, as it is read. */
export function Letter({ name, letter }: LetterProps) {
  const shown = getAvatarLetter(name, letter);
  return <Mark place={shown ? shown.charCodeAt(0) - 'A'.charCodeAt(0) : 0}>{shown}</Mark>;
}

/** Stands for a person without a picture: the first character of the name, as it is written. */
export function FirstCharacter({ name = '' }: { name?: string }) {
  const [first = ''] = name.trim();
  return <Mark place={(first.codePointAt(0) ?? 0) % 26}>{first || '\u00a0'}</Mark>;
}
