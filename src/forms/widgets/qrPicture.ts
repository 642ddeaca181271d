/*
 * Draws a text as a black and white QR code on a canvas and returns it as a PNG data URL.
 */
import { encode } from 'uqr';

const moduleSize = 8;

/** A QR code as a picture that can be kept. */
export function qrPicture(text: string): string {
  const { data, size } = encode(text, { border: 2 });
  const canvas = document.createElement('canvas');
  // With a size of 25 modules, border included, the picture is 25 * 8 = 200 pixels wide.
  canvas.width = canvas.height = size * moduleSize;
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#fff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.fillStyle = '#000';
  for (const [y, row] of data.entries()) {
    for (const [x, isDark] of row.entries()) {
      if (isDark) context.fillRect(x * moduleSize, y * moduleSize, moduleSize, moduleSize);
    }
  }
  return canvas.toDataURL('image/png');
}
