interface Point {
  x: number;
  y: number;
}

const most = 5;
const slip = 8;

const between = (value: number, limit: number) => Math.max(-limit, Math.min(limit, value));

/**
 * Lets fingers zoom and move a picture inside its frame, which may itself scroll sideways to the next picture:
 * the frame scrolls while the picture is at its own size, or at the edge that is pulled.
 */
export function makeZoomable(frame: HTMLElement, picture: HTMLElement) {
  let scale = 1;
  let place: Point = { x: 0, y: 0 };
  let turns = 0;
  let isMirrored = false;
  let last: { center: Point; span: number; fingers: number } | undefined;
  let isFrameScrolling: boolean | undefined;

  /** How far the picture reaches beyond its frame on each side. */
  const overhang = (): Point => {
    const [width, height] =
      turns % 2 ? [picture.offsetHeight, picture.offsetWidth] : [picture.offsetWidth, picture.offsetHeight];
    return {
      x: Math.max(0, (width * scale - frame.clientWidth) / 2),
      y: Math.max(0, (height * scale - frame.clientHeight) / 2),
    };
  };

  const draw = (isSmooth = false) => {
    const { x, y } = overhang();
    place = { x: between(place.x, x), y: between(place.y, y) };
    picture.style.transition = isSmooth ? 'transform 0.2s' : '';
    picture.style.transform = `translate(${place.x}px, ${place.y}px) scale(${isMirrored ? -scale : scale}, ${scale}) rotate(${turns * 90}deg)`;
  };

  const zoomTo = (next: number, center: Point, isSmooth?: boolean) => {
    const factor = Math.max(1, Math.min(most, next)) / scale;
    scale *= factor;
    place = { x: center.x + (place.x - center.x) * factor, y: center.y + (place.y - center.y) * factor };
    draw(isSmooth);
  };

  /** The middle of the fingers, seen from the middle of the frame, and how far they are apart. */
  const read = ({ touches }: TouchEvent) => {
    const [one, other = one] = [touches[0]!, touches[1]];
    const { left, top, width, height } = frame.getBoundingClientRect();
    return {
      center: {
        x: (one.clientX + other.clientX) / 2 - left - width / 2,
        y: (one.clientY + other.clientY) / 2 - top - height / 2,
      },
      span: Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY),
      fingers: touches.length,
    };
  };

  const start = (event: TouchEvent) => {
    last = event.touches.length ? read(event) : undefined;
    isFrameScrolling = undefined;
  };

  const move = (event: TouchEvent) => {
    if (!last) return;
    const now = read(event);
    const way = { x: now.center.x - last.center.x, y: now.center.y - last.center.y };
    if (now.fingers === 1 && isFrameScrolling === undefined) {
      if (Math.hypot(way.x, way.y) < slip) return;
      const limit = overhang().x;
      const isAtEdge = way.x > 0 ? place.x >= limit : place.x <= -limit;
      isFrameScrolling = isAtEdge && Math.abs(way.x) > Math.abs(way.y);
    }
    if (now.fingers === 1 && isFrameScrolling) return;
    if (event.cancelable) event.preventDefault();
    place = { x: place.x + way.x, y: place.y + way.y };
    if (now.fingers > 1 && last.span) zoomTo((scale * now.span) / last.span, now.center);
    else draw();
    last = now;
  };

  frame.addEventListener('touchstart', start, { passive: true });
  frame.addEventListener('touchmove', move, { passive: false });
  frame.addEventListener('touchend', start, { passive: true });

  return {
    zoom: (factor: number) => zoomTo(scale * factor, { x: 0, y: 0 }, true),
    /** A quarter turn to the right, as the user sees it. */
    turn: () => {
      turns = (turns + (isMirrored ? 3 : 1)) % 4;
      picture.classList.toggle('is-upended', turns % 2 === 1);
      draw();
    },
    mirror: () => {
      isMirrored = !isMirrored;
      draw();
    },
    reset: () => {
      scale = 1;
      draw();
    },
  };
}

export type Zoomable = ReturnType<typeof makeZoomable>;
