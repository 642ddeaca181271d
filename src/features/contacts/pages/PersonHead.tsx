import { Letter } from '@/components/Letter';
import './PersonHead.css';

/** Whose page it is. */
export const PersonHead = ({ name, letter }: { name?: string; letter?: string }) => (
  <div className="person-head">
    <Letter name={name} letter={letter} />
    {name}
  </div>
);
