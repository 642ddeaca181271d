/*
 * Shows a picture that opens in a viewer, at its own place among `imgs` if it is found there.
 * `start` is the index to begin at, and undefined again once the viewer closes.
 */
import { type CSSProperties, useState } from 'react';
import missingPicture from '@/framework/pictures/photo-missing.svg';
import { resolveImageUrl } from '@/framework/utils/addresses';
import { ImageViewer } from './ImageViewer';
import { byKey } from './Tap';
import './widgets.css';

interface ZoomImageProps {
  src?: string | null;
  /** What the viewer pages through, instead of this picture alone. */
  imgs?: readonly string[];
  style?: CSSProperties;
}

/** A picture that opens over the whole screen. */
export function ZoomImage({ src, imgs = [], style }: ZoomImageProps) {
  const [start, setStart] = useState<number>();
  // The address that didn't load, not a flag, so a different `src` is tried afresh while the
  // failed one gives way to the substitute.
  const [failed, setFailed] = useState<string>();
  const found = resolveImageUrl(src) ?? undefined;
  const address = found === failed ? undefined : found;
  const images = imgs.length ? imgs : address ? [address] : [];
  return (
    <>
      <img
        className="item-img"
        style={style}
        src={address || missingPicture}
        alt={address ? '查看图片' : ''}
        {...(address && byKey)}
        onError={() => setFailed(found)}
        onClick={event => {
          // A tap never reaches an element around the picture, even when there is nothing to open.
          event.stopPropagation();
          // A picture missing from `imgs` gives -1, which becomes 0, the first one.
          if (address) setStart(Math.max(0, images.indexOf(address)));
        }}
      />
      <ImageViewer images={images} start={start} turnable onClose={() => setStart(undefined)} />
    </>
  );
}
