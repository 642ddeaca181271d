import { scanBusinessCard } from '@/framework/bridge';
import { dataUrlToFile } from '@/framework/utils/dataUrls';

/** In pixels: a card can be read by it, and the device has room for the picture. */
const longestSide = 2000;

async function scaled(picture: string): Promise<string> {
  const photo = await createImageBitmap(dataUrlToFile(picture, 'card'));
  const scale = Math.min(1, longestSide / Math.max(photo.width, photo.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(photo.width * scale);
  canvas.height = Math.round(photo.height * scale);
  canvas.getContext('2d')!.drawImage(photo, 0, 0, canvas.width, canvas.height);
  photo.close();
  return canvas.toDataURL('image/jpeg', 0.9);
}

/** Has a business card taken, and keeps its picture for the page that reads it. Answers whether there is one. */
export async function scanCard(): Promise<boolean> {
  const picture = await scanBusinessCard();
  if (!picture) return false;
  localStorage.setItem('scanImg', await scaled(picture));
  return true;
}
