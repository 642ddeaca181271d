/*
 * Offers remembered visitors below a name field. Typing reaches the parent at once, but the search
 * only after a pause, and choosing a visitor hands the whole record over and closes the offers.
 */
import { Input } from 'antd-mobile';
import { useEffect, useMemo, useRef, useState } from 'react';
import { type RememberedVisitor, rememberedVisitors } from '../rememberedVisitors';
import './NameInput.css';

interface NameInputProps {
  name?: string;
  onType: (name: string) => void;
  onChoose: (visitor: RememberedVisitor) => void;
}

/**
 * Milliseconds without a keystroke before the search starts.
 */
const pause = 300;

function Found({ name, part }: { name: string; part: string }) {
  // Relies on `part` being in `name`, as the filter below ensures; only its first occurrence is
  // coloured.
  const place = name.indexOf(part);
  return (
    <>
      {name.slice(0, place)}
      <span className="red1">{part}</span>
      {name.slice(place + part.length)}
    </>
  );
}

/** The name of a visitor. Those who came before are offered while it is typed. */
export function NameInput({ name = '', onType, onChoose }: NameInputProps) {
  const [search, setSearch] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Without this a pending search would still set state after the field is gone.
  useEffect(() => () => clearTimeout(timer.current), []);
  const type = (text: string) => {
    onType(text);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setSearch(text), pause);
  };
  const choose = (visitor: RememberedVisitor) => {
    // A search still waiting would otherwise open the offers again right after the choice.
    clearTimeout(timer.current);
    setSearch('');
    onChoose(visitor);
  };
  // Once saved, a visitor is not offered under his own name.
  const found = useMemo(
    () => (search ? rememberedVisitors().filter(({ Name }) => Name.includes(search)) : []),
    [search],
  );
  return (
    <>
      <Input
        clearable
        value={name}
        placeholder="请输入访客姓名"
        onChange={type}
        onFocus={() => setSearch(name)}
      />
      {found.map(visitor => (
        <button
          key={visitor.Name}
          type="button"
          className="visitor-suggestion"
          onClick={() => choose(visitor)}
        >
          <Found name={visitor.Name} part={search} />
          <span className="soft">{visitor.Mobile}</span>
        </button>
      ))}
    </>
  );
}
