import { useContext, useEffect, useEffectEvent } from 'react';
import { coverPage } from '@/framework/history';
import { LayerContext } from '@/framework/PageWrap';

/**
 * The phone's "back" calls `close` while a popup is open. One in the document's body outlasts pages, and stays open.
 */
export function useBack(close: (() => void) | undefined, isOpen = true): void {
  const getLayer = useContext(LayerContext);
  const closeNow = useEffectEvent(() => close?.());
  const isClosable = isOpen && !!close;
  useEffect(() => {
    const layer = getLayer();
    if (isClosable && layer !== document.body) return coverPage({ layer, close: closeNow });
  }, [isClosable]);
}
