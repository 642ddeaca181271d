import type { CSSProperties } from 'react';
import missingPicture from '@/framework/pictures/photo-missing.svg';

interface FallbackImageProps {
  src?: string;
  width?: number | string;
  style?: CSSProperties;
}

/** A picture, or the one that says that there is none. */
export function FallbackImage({ src = missingPicture, width, style }: FallbackImageProps) {
  return <img src={src} style={{ width, ...style }} alt="" />;
}
