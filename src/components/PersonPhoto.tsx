import { Letter } from './Letter';
import { ZoomImage } from './ZoomImage';
import './PersonPhoto.css';

/** The photo of a person; the letter of somebody who has none. */
export const PersonPhoto = ({ src, name }: { src?: string | null; name?: string }) => (
  <span className="person-photo">{src ? <ZoomImage src={src} /> : <Letter name={name} />}</span>
);
