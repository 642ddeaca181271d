/*
 * Shows pictures in a row that scrolls sideways inside a popup. The scroll position decides which
 * picture is current, and that in turn decides which slides get their address, which dot is active
 * and which picture the buttons act on. Each slide makes its own zoomable once mounted and hands
 * it up to the gallery, which resets those that are out of view.
 */
import flip from '@tabler/icons/outline/flip-vertical.svg?raw';
import rotate from '@tabler/icons/outline/rotate-clockwise.svg?raw';
import cross from '@tabler/icons/outline/x.svg?raw';
import zoomIn from '@tabler/icons/outline/zoom-in.svg?raw';
import zoomOut from '@tabler/icons/outline/zoom-out.svg?raw';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Popup } from './Popup';
import { useBack } from './useBack';
import { makeZoomable, type Zoomable } from './zoomable';
import './ImageViewer.css';

interface ImageViewerProps {
  images: readonly string[];
  /** The position of the picture to begin with. The viewer is open while there is one. */
  start?: number;
  /** Adds buttons that zoom, rotate and flip. */
  turnable?: boolean;
  onClose: () => void;
}

/** Pictures over the whole screen, to swipe through and to zoom with two fingers. A tap closes it. */
export function ImageViewer({ start, ...props }: ImageViewerProps) {
  // Keeps the last position, so that Gallery still gets a number when start becomes undefined on
  // closing.
  const lastStart = useRef(0);
  if (start !== undefined) lastStart.current = start;
  return (
    <Popup name="图片" visible={start !== undefined} position="center" className="image-viewer">
      <Gallery {...props} start={lastStart.current} />
    </Popup>
  );
}

function Gallery({ images, start, turnable, onClose }: ImageViewerProps & { start: number }) {
  // Takes start only on mounting; from then on scrolling sets it. At a width of 375, a scrollLeft
  // of 500 gives 1.33, rounded to picture 1.
  const [current, setCurrent] = useState(start);
  const slides = useRef<HTMLDivElement>(null);
  // Held by picture position. A ref will do, as nothing drawn depends on it.
  const views = useRef<(Zoomable | undefined)[]>([]);
  useBack(onClose);

  useLayoutEffect(() => {
    const element = slides.current!;
    // Done before the browser paints, so the first picture doesn't flash by. With start 2 and a
    // width of 375 it scrolls to 750.
    element.scrollLeft = start * element.clientWidth;
  }, []);
  useEffect(() => {
    // Effects of children run before those of their parent, so the slides have already filled the
    // list on the first run.
    for (const [index, view] of views.current.entries()) if (index !== current) view?.reset();
  }, [current]);

  // Looked up at the tap; it may be undefined, hence the optional calls below.
  const view = () => views.current[current];
  const controls = [
    { text: '缩小', icon: zoomOut, onTap: () => view()?.zoom(1 / 1.5) },
    { text: '放大', icon: zoomIn, onTap: () => view()?.zoom(1.5) },
    { text: '旋转', icon: rotate, onTap: () => view()?.turn() },
    { text: '翻转', icon: flip, onTap: () => view()?.mirror() },
    { text: '关闭', icon: cross, onTap: onClose },
  ];
  // The buttons stand outside the slides, so a tap on one doesn't bubble up to the onClick that
  // closes the viewer.
  return (
    <>
      <div
        className="image-viewer-slides"
        ref={slides}
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) =>
          setCurrent(Math.round(scrollLeft / clientWidth))
        }
        onClick={onClose}
      >
        {images.map((image, index) => (
          <Slide
            key={index}
            image={image}
            isNear={Math.abs(index - current) <= 1}
            onReady={zoomable => {
              views.current[index] = zoomable;
            }}
          />
        ))}
      </div>
      {images.length > 1 && (
        <div className="image-viewer-dots" aria-label={`第 ${current + 1} 张，共 ${images.length} 张`}>
          {images.map((_, index) => (
            <i key={index} className={index === current ? 'active' : ''} />
          ))}
        </div>
      )}
      {turnable && (
        <div className="image-viewer-controls">
          {controls.map(({ text, icon, onTap }) => (
            <button key={text} type="button" onClick={onTap}>
              <Icon svg={icon} />
              {text}
            </button>
          ))}
        </div>
      )}
    </>
  );
}

interface SlideProps {
  image: string;
  /** Only the picture on show and its neighbours are loaded. */
  isNear: boolean;
  onReady: (zoomable: Zoomable) => void;
}

function Slide({ image, isNear, onReady }: SlideProps) {
  const frame = useRef<HTMLDivElement>(null);
  const picture = useRef<HTMLImageElement>(null);
  // Stays at 'loading' while the slide isn't near, since a picture without an address fires
  // neither event.
  const [outcome, setOutcome] = useState<'loading' | 'loaded' | 'failed'>('loading');
  // Runs after mounting, when both refs are set, and only once.
  useEffect(() => onReady(makeZoomable(frame.current!, picture.current!)), []);
  return (
    <div className={`image-viewer-slide is-${outcome}`} ref={frame}>
      <img
        ref={picture}
        src={isNear ? image : undefined}
        alt=""
        draggable={false}
        onLoad={() => setOutcome('loaded')}
        onError={() => setOutcome('failed')}
      />
      {outcome !== 'loaded' && <p>{outcome === 'failed' ? '图片没有加载出来' : '加载中...'}</p>}
    </div>
  );
}
