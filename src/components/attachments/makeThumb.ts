import { makeLine } from './makeLine';

const side = 216;
const inLine = makeLine();

/** A small square picture of a photo, as a data address. One at a time: while it is open, a photo takes four bytes a pixel. */
export const makeThumb = (file: Blob): Promise<string> => inLine(() => draw(file));

async function draw(file: Blob): Promise<string> {
  const photo = await createImageBitmap(file);
  const { width, height } = photo;
  const part = Math.min(width, height);
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = side;
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = '#fff';
  pen.fillRect(0, 0, side, side);
  pen.drawImage(photo, (width - part) / 2, (height - part) / 2, part, part, 0, 0, side, side);
  photo.close();
  return canvas.toDataURL('image/jpeg', 0.8);
}
