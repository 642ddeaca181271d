import {
  type CSSProperties,
  type ImgHTMLAttributes,
  type MouseEvent,
  type PointerEvent,
  useEffect,
  useRef,
  useState,
} from 'react';
import type { Banner } from '@/api/home/records';
import { byKey } from '@/components/Tap';
import { hasShell, openUrlAPP } from '@/framework/bridge';
import { type Finger, fingerAt, swipeSince } from '@/framework/swipe';
import { openWindow, resolveImageUrl } from '@/framework/utils/addresses';
import defaultPicture from './banner.svg';
import { indexAt, slotsAround, useTurns } from './useTurns';

const pause = 5000;
/** A mouse that moves less still clicks. */
const slack = 5;

function openLink(link = ''): void {
  // A link comes with the data: it may lead to a page, and do nothing else.
  if (link && !/^https?:/i.test(link)) return;
  if (hasShell()) void openUrlAPP(link);
  else if (link) openWindow(link);
}

interface PictureProps extends ImgHTMLAttributes<HTMLImageElement> {
  banner?: Banner;
  isInFront: boolean;
}

/** A banner without a picture, or whose picture can't be had, shows the client's own. */
function Picture({ banner, isInFront, ...attributes }: PictureProps) {
  const [failed, setFailed] = useState<string | null>();
  const address = resolveImageUrl(banner?.Images?.[0]);
  return (
    <img
      {...attributes}
      src={address && address !== failed ? address : defaultPicture}
      alt=""
      draggable={false}
      {...(isInFront && banner?.Link && { ...byKey, 'aria-label': '查看详情' })}
      onClick={() => openLink(banner?.Link)}
      onError={() => setFailed(address)}
    />
  );
}

interface BannersProps {
  banners: Banner[];
  isMoving: boolean;
  /** The banner in front at first. */
  start?: number;
  onTurn: (index: number) => void;
}

export function Banners({ banners, ...turning }: BannersProps) {
  if (banners.length > 1) return <Carousel banners={banners} {...turning} />;
  return (
    <div className="banners">
      <Picture banner={banners[0]} isInFront className="single-banner" />
    </div>
  );
}

/** Turns by itself and under the finger; the neighbours of the banner in front stay in view. */
function Carousel({ banners, isMoving, start, onTurn }: BannersProps) {
  const [drag, setDrag] = useState<{ from: Finger; by: number }>();
  const [position, turnTo] = useTurns(pause, isMoving && !drag, start);
  const index = indexAt(position, banners);
  useEffect(() => onTurn(index), [index]);

  const release = (event: PointerEvent) => {
    const way = swipeSince(drag?.from, event);
    if (way) turnTo(position - way);
    setDrag(undefined);
  };
  // Some browsers take the end of it for a click when a mouse has drawn a banner aside.
  const pressedAt = useRef<number>(undefined);
  const press = (event: PointerEvent) => {
    pressedAt.current = event.pointerType === 'mouse' ? event.pageX : undefined;
    setDrag({ from: fingerAt(event), by: 0 });
  };
  const move = ({ pageX }: PointerEvent) => drag && setDrag({ ...drag, by: pageX - drag.from.x });
  const click = (event: MouseEvent) => {
    const from = event.detail ? pressedAt.current : undefined;
    if (from !== undefined && Math.abs(event.pageX - from) > slack) event.stopPropagation();
  };
  return (
    <div
      className={`banners carousel${drag ? ' dragged' : ''}`}
      style={{ '--position': position, '--drag': `${drag?.by ?? 0}px` } as CSSProperties}
      onClickCapture={click}
      onPointerDown={press}
      onPointerMove={move}
      onPointerUp={release}
      onPointerCancel={() => setDrag(undefined)}
      onPointerLeave={() => setDrag(undefined)}
    >
      <div className="carousel-track">
        {slotsAround(banners, position, 2).map(({ at, item }) => (
          <Picture
            key={at}
            banner={item}
            isInFront={at === position}
            className={at === position ? 'front' : undefined}
            style={{ '--at': at } as CSSProperties}
          />
        ))}
      </div>
    </div>
  );
}
