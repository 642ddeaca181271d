import { Letter } from './Letter';
import { ZoomImage } from './ZoomImage';

/** The photo of a person; the letter of somebody who has none. */
export const PersonPhoto = ({ src, name }: { src?: string | null; name?: string }) =>
  src ? <ZoomImage src={src} /> : <Letter name={name} />;
