import { useContext, useEffect, useEffectEvent } from 'react';
import { coverPage } from '@/framework/history';
import { LayerContext } from '@/framework/PageWrap';

/** Has the phone's "back" close what lies over the page. What outlasts the page stays open. */
export function useBack(close: (() => void) | undefined, isOpen = true): void {
  const getLayer = useContext(LayerContext);
  const closeNow = useEffectEvent(() => close?.());
  const isClosable = isOpen && !!close;
  useEffect(() => {
    const layer = getLayer();
    if (isClosable && layer !== document.body) return coverPage({ layer, close: closeNow });
  }, [isClosable]);
}
