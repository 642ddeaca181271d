import type { CSSProperties } from 'react';
import { getAvatarLetter } from '@/framework/utils/names';
import './Letter.css';

interface LetterProps {
  name?: string;
  /** The one that the server gives. */
  letter?: string;
}

/** Stands for a person without a picture: the first letter of the name, as it is read. */
export function Letter({ name, letter }: LetterProps) {
  const shown = getAvatarLetter(name, letter);
  const place = shown ? shown.charCodeAt(0) - 'A'.charCodeAt(0) : 0;
  return (
    <span className="letter" style={{ '--letter': place } as CSSProperties} aria-hidden>
      {shown}
    </span>
  );
}
