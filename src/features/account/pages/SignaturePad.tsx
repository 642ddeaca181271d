import { Component, createRef, type PointerEvent } from 'react';
import './SignaturePad.css';

type Point = [x: number, y: number];
type Stroke = Point[];

/** Where the drawing stands on a canvas: its scale, and its upper left corner. */
interface Place {
  scale: number;
  left: number;
  top: number;
}

interface Size {
  width: number;
  height: number;
}

const penWidth = 4;

/** Draws a stroke's part that leads to one of its points, as a curve through the middles between them. */
function drawPart(context: CanvasRenderingContext2D, stroke: Stroke, index: number): void {
  const [x, y] = stroke[index];
  context.beginPath();
  if (index === 0) {
    context.arc(x, y, penWidth / 2, 0, 2 * Math.PI);
    context.fill();
    return;
  }
  const [turnX, turnY] = stroke[index - 1];
  const [fromX, fromY] = stroke[index - 2] ?? stroke[index - 1];
  context.moveTo((fromX + turnX) / 2, (fromY + turnY) / 2);
  context.quadraticCurveTo(turnX, turnY, (turnX + x) / 2, (turnY + y) / 2);
  context.stroke();
}

/** Makes the canvas ready for strokes that stand at a place, in pixels. */
function preparePen(canvas: HTMLCanvasElement, { scale, left, top }: Place): CanvasRenderingContext2D {
  const context = canvas.getContext('2d')!;
  context.setTransform(scale, 0, 0, scale, left, top);
  context.lineWidth = penWidth;
  context.lineCap = 'round';
  context.lineJoin = 'round';
  context.strokeStyle = context.fillStyle = '#1a2233';
  return context;
}

/** The largest place for a drawing in the middle of a canvas. */
function placeOf(drawing: Size & { x?: number; y?: number }, canvas: Size, most = Infinity): Place {
  const { width, height, x = 0, y = 0 } = drawing;
  const scale = Math.min(canvas.width / width, canvas.height / height, most);
  return {
    scale,
    left: (canvas.width - width * scale) / 2 - x * scale,
    top: (canvas.height - height * scale) / 2 - y * scale,
  };
}

const picture = { width: 900, height: 600 };
const margin = 12;

interface SignaturePadProps {
  /** Tells when a finger begins to write and when it has left: meanwhile the page must not follow it. */
  onWriting: (isWriting: boolean) => void;
}

/** Takes a signature by finger. It keeps the strokes and not their pixels, so they are sharp at any size. */
export class SignaturePad extends Component<SignaturePadProps, { isEmpty: boolean }> {
  override state = { isEmpty: true };
  private canvas = createRef<HTMLCanvasElement>();
  private strokes: Stroke[] = [];
  /** What the pad measured when the first stroke began; all points refer to it. */
  private sheet: Size = { width: 0, height: 0 };
  private stroke?: Stroke;
  private resizes = new ResizeObserver(() => this.draw());

  override componentDidMount(): void {
    this.resizes.observe(this.canvas.current!);
  }

  override componentWillUnmount(): void {
    this.resizes.disconnect();
  }

  clear = (): void => {
    this.strokes = [];
    this.stroke = undefined;
    this.setState({ isEmpty: true });
    this.draw();
  };

  /** The signature on white, without the empty space around it; nothing when there is none. */
  async toFile(name: string): Promise<File | undefined> {
    const points = this.strokes.flat();
    if (!points.length) return undefined;
    const [xs, ys] = [0, 1].map(axis => points.map(point => point[axis]));
    const [x, y] = [Math.min(...xs) - margin, Math.min(...ys) - margin];
    const written = { x, y, width: Math.max(...xs) + margin - x, height: Math.max(...ys) + margin - y };
    const canvas = Object.assign(document.createElement('canvas'), picture);
    const context = canvas.getContext('2d')!;
    context.fillStyle = '#fff';
    context.fillRect(0, 0, picture.width, picture.height);
    this.drawStrokes(canvas, placeOf(written, picture, 4));
    const content = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/png'));
    return content ? new File([content], name, { type: content.type }) : undefined;
  }

  private drawStrokes(canvas: HTMLCanvasElement, place: Place): void {
    const context = preparePen(canvas, place);
    for (const stroke of this.strokes) {
      for (let index = 0; index < stroke.length; index++) drawPart(context, stroke, index);
    }
  }

  private get place(): Place {
    return placeOf(this.sheet, this.canvas.current!);
  }

  /** A phone that has been turned shows the same signature, as large as it fits. */
  private draw(): void {
    const canvas = this.canvas.current!;
    const { clientWidth: width, clientHeight: height } = canvas;
    if (!width || !height) return;
    canvas.width = width * devicePixelRatio;
    canvas.height = height * devicePixelRatio;
    if (!this.strokes.length) this.sheet = { width, height };
    this.drawStrokes(canvas, this.place);
  }

  private start = (event: PointerEvent<HTMLCanvasElement>): void => {
    if (!event.isPrimary) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    this.props.onWriting(true);
    this.stroke = [];
    this.strokes.push(this.stroke);
    this.setState({ isEmpty: false });
    this.move(event);
  };

  private move = (event: PointerEvent<HTMLCanvasElement>): void => {
    const { stroke } = this;
    if (!stroke || !event.isPrimary) return;
    const canvas = event.currentTarget;
    const { left, top } = canvas.getBoundingClientRect();
    const place = this.place;
    const context = preparePen(canvas, place);
    const passed = event.nativeEvent.getCoalescedEvents?.() ?? [];
    for (const { clientX, clientY } of passed.length ? passed : [event]) {
      stroke.push([
        ((clientX - left) * devicePixelRatio - place.left) / place.scale,
        ((clientY - top) * devicePixelRatio - place.top) / place.scale,
      ]);
      drawPart(context, stroke, stroke.length - 1);
    }
  };

  private end = (event: PointerEvent<HTMLCanvasElement>): void => {
    if (!this.stroke || !event.isPrimary) return;
    if (event.type === 'pointerup') {
      // The last curve ends half way to the newest point: the same point once more leads all the way.
      this.move(event);
      this.move(event);
    }
    this.stroke = undefined;
    // The page hears of the lifted finger after the pad does.
    setTimeout(() => this.props.onWriting(false));
  };

  override render() {
    const { isEmpty } = this.state;
    return (
      <div className="signature-pad">
        <canvas
          ref={this.canvas}
          aria-label="签名板"
          onPointerDown={this.start}
          onPointerMove={this.move}
          onPointerUp={this.end}
          onPointerCancel={this.end}
        />
        {isEmpty ? (
          <p className="soft">在此手写签名</p>
        ) : (
          <button type="button" className="link" onClick={this.clear}>
            重写
          </button>
        )}
      </div>
    );
  }
}
