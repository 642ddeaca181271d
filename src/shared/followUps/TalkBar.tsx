/*
 * Draws the foot of a conversation, where the user either holds a button to speak or types into a
 * box. The bar itself keeps only whether its menu is open: mode, text and refusal come in as
 * props, and typing, sending and switching go back through callbacks. The menu is drawn right
 * after the bar, and both its styling hook and its closing rule rely on that place.
 */
import dots from '@tabler/icons/outline/dots-circle-horizontal.svg?raw';
import keyboard from '@tabler/icons/outline/keyboard.svg?raw';
import microphone from '@tabler/icons/outline/microphone.svg?raw';
import { Input } from 'antd-mobile';
import { useEffect, useState } from 'react';
import { Tap } from '@/components/Tap';
import { Icon } from '@/framework/frame/Icon';
import { HoldToSpeak } from '../voice/HoldToSpeak';
import './followUps.css';

export interface TalkMenuEntry {
  text: string;
  svg: string;
  onTap: () => unknown;
}

interface TalkBarProps {
  /** Otherwise one speaks. */
  isTyping?: boolean;
  onSwitch: () => void;
  placeholder: string;
  text?: string;
  onType: (text: string) => void;
  onSend: () => unknown;
  /** In place of typing here: leads to a form, or says why nothing can be said. */
  onTapText?: () => void;
  /** Stands on the button that is held. */
  holdText: string;
  onSpeak: () => unknown;
  /** Why nobody can speak now. */
  refusal?: string;
  /** What else the user can do with the record, behind a button at the right end. */
  menu?: readonly TalkMenuEntry[];
}

/** Closes with the next touch anywhere else. */
function TalkMenu({ entries, onClose }: { entries: readonly TalkMenuEntry[]; onClose: () => void }) {
  useEffect(() => {
    const leave = ({ target }: Event) => {
      // Touches on the bar or in the menu don't count as elsewhere. If the dots button closed the
      // menu at pointerdown, its click would then find it closed and open it again; an entry would
      // vanish before its click arrived.
      if (!(target as Element).closest('.talk, .talk + .menu')) onClose();
    };
    document.addEventListener('pointerdown', leave);
    return () => document.removeEventListener('pointerdown', leave);
  }, [onClose]);
  return (
    <nav className="menu">
      {entries.map(({ text, svg, onTap }) => (
        <Tap
          key={text}
          onClick={() => {
            // Closes first, so the menu goes even if the entry's action throws or takes long.
            onClose();
            void onTap();
          }}
        >
          <Icon svg={svg} className="iconoa" />
          {text}
        </Tap>
      ))}
    </nav>
  );
}

/** At the foot of a conversation: answers by speaking, or by typing. */
export function TalkBar(props: TalkBarProps) {
  const { isTyping, onSwitch, placeholder, text, onType, onSend, onTapText } = props;
  const { holdText, onSpeak, refusal, menu = [] } = props;
  const [isOpen, setOpen] = useState(false);
  // The outer function is the initializer, so the state holds the inner one, the same at each
  // render. A new function each time would make the menu's effect remove and add its listener
  // again.
  const [close] = useState(() => () => setOpen(false));
  // With onTapText a plain button shows the placeholder where the box would be, and onType and
  // onSend are out of reach.
  const typing = onTapText ? (
    <button type="button" className="talk-text soft" onClick={onTapText}>
      {placeholder}
    </button>
  ) : (
    <>
      <Input
        className="talk-text"
        aria-label={placeholder}
        {...{ placeholder }}
        value={text}
        onChange={onType}
      />
      <button type="button" className="adm-button adm-button-primary" onClick={() => void onSend()}>
        发送
      </button>
    </>
  );
  const bar = (
    <footer className="foot talk">
      <button type="button" className="icon" aria-label={isTyping ? '语音' : '键盘'} onClick={onSwitch}>
        <Icon svg={isTyping ? microphone : keyboard} />
      </button>
      {isTyping ? (
        typing
      ) : (
        <>
          <HoldToSpeak
            className="adm-button adm-button-primary adm-button-block hold"
            hasLayer
            {...{ onSpeak, refusal }}
          >
            {isSpeaking => (isSpeaking ? '说话中...' : holdText)}
          </HoldToSpeak>
          {menu.length > 0 && (
            <button
              type="button"
              className="icon"
              aria-label="更多"
              aria-expanded={isOpen}
              onClick={() => setOpen(!isOpen)}
            >
              <Icon svg={dots} />
            </button>
          )}
        </>
      )}
    </footer>
  );
  // The menu has to be the next sibling of the footer, or ".talk + .menu" no longer matches and a
  // touch on an entry closes it too early.
  return (
    <>
      {bar}
      {isOpen && !isTyping && menu.length > 0 && <TalkMenu entries={menu} onClose={close} />}
    </>
  );
}
