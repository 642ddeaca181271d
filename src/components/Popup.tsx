import { type ReactNode, useContext, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { settleLayers } from '@/framework/layers';
import { LayerContext } from '@/framework/PageWrap';
import { type Finger, fingerAt, swipeSince } from '@/framework/swipe';
import { useBack } from './useBack';
import './Popup.css';

interface PopupProps {
  /** What opens here, for those who don't see it. */
  name: string;
  visible?: boolean;
  /**
   * Called for "back", a tap beside the popup and, on a drawer, a swipe to the right; without it, none of them closes
   * the popup. A tap beside a box in the middle is ignored: people only want to be rid of the keyboard, and would lose
   * what they have typed.
   */
  onClose?: () => void;
  /**
   * Called whenever the popup opens, before the browser draws it. If it is open from its first rendering, the
   * components around it have not mounted yet.
   */
  onOpen?: () => void;
  /** A sheet from the bottom, a drawer from the right, a box in the middle, a whole page from the bottom, a menu under the right end of the header, one that hangs below the filters, or one over the button in the corner. */
  position?: 'bottom' | 'right' | 'center' | 'full' | 'menu' | 'filter' | 'title' | 'corner';
  /** Where it begins, if it leaves more in view than a header. */
  top?: number;
  className?: string;
  children?: ReactNode;
}

/** How long a popup takes to come and go. */
export const popupTime = 300;

/**
 * Shows its children over the page, in the page's own layer: it leaves together with the page.
 * The children exist only while the popup is open.
 */
export function Popup({
  name,
  visible = false,
  onClose,
  onOpen,
  position = 'bottom',
  top,
  className = '',
  children,
}: PopupProps) {
  const getLayer = useContext(LayerContext);
  const [isShown, setShown] = useState(false);
  const [isStill, setStill] = useState(false);
  const swipeStart = useRef<Finger | undefined>(undefined);
  useBack(onClose, visible);

  // A layout effect: the popup has to be there before the next tap, which would otherwise reach what lies below.
  useLayoutEffect(() => {
    if (!visible && !isShown) return;
    if (visible) {
      // The keyboard would cover what now opens.
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
      setShown(true);
      onOpen?.();
    }
    const timer = setTimeout(() => {
      setShown(visible);
      setStill(visible);
    }, popupTime);
    return () => clearTimeout(timer);
  }, [visible]);

  useLayoutEffect(() => {
    if (!isShown) return;
    settleLayers();
    return () => queueMicrotask(settleLayers);
  }, [isShown, visible]);

  if (!isShown) return null;

  const popup = (
    // What is tapped in here must not count as a tap on the row that opened it.
    <div
      className={`popup popup-${position}`}
      style={{ top }}
      data-leaving={!visible || undefined}
      onClick={stop}
    >
      <div className="popup-mask" onClick={position === 'center' ? undefined : onClose} />
      <div
        className={`popup-body ${className}`}
        role="dialog"
        aria-modal={position !== 'filter'}
        aria-label={name}
        {...(position === 'right' && {
          onTouchStart: event => void (swipeStart.current = fingerAt(event.changedTouches[0])),
          onTouchEnd: event => swipeSince(swipeStart.current, event.changedTouches[0]) === 1 && onClose?.(),
        })}
      >
        {children}
      </div>
      {!(visible && isStill) && <div className="popup-shield" />}
    </div>
  );
  // The menu of a filter is part of its page, as people go from one filter to the next.
  return position === 'filter' ? popup : createPortal(popup, getLayer());
}

const stop = (event: { stopPropagation(): void }) => event.stopPropagation();
