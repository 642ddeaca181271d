import { cardIdentifyService } from '@/api/clues/services';
import type { PersonalContact } from '@/api/contactPersons/records';
import { cardImageFormData } from '@/api/shared/uploads';
import { scanBusinessCard } from '@/framework/bridge';
import { toast } from '@/framework/toast';
import { dataUrlToFile, dataUrlToJpgFile } from '@/framework/utils/dataUrls';
import { digitsOf } from '@/framework/utils/numbers';
import { isMobileNumber } from '@/framework/validators';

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

/** What follows a scan: the page that reads the card, if there is a picture of one. */
export const afterScan = (open: () => unknown) => (isThere: boolean) =>
  isThere ? open() : toast.fail('名片识别失败,请重新操作!');

/** What stands on a card, as far as it could be read. */
export interface ReadCard extends Pick<PersonalContact, 'FullName' | 'Mobile' | 'Email' | 'Position'> {
  CompanyName?: string;
  /** The stored picture. */
  Attach?: unknown;
}

/** A mobile number as the forms take it, however it is printed; any other number stays as it was read. */
function mobileOf(number?: string): string | undefined {
  const digits = digitsOf(number ?? '');
  return isMobileNumber(digits) ? digits : number;
}

/** Has the server read the card that was taken last. */
export async function readCard(): Promise<ReadCard> {
  const picture = dataUrlToJpgFile(localStorage.getItem('scanImg'), 'img');
  if (!picture) throw { errmsg: '没有名片照片，请返回重新扫描' };
  const { Attach, CardReader } = await cardIdentifyService.cardIdentify(cardImageFormData(picture));
  const { formatted_name, title, telephone, email, organization } = CardReader?.data ?? {};
  return {
    Attach,
    FullName: formatted_name?.[0]?.item,
    Position: title?.[0]?.item,
    Mobile: mobileOf(telephone?.[0]?.item?.number),
    Email: email?.[0]?.item,
    CompanyName: organization?.[0]?.item?.name,
  };
}

/** What was read, for the fields that are still empty: what has been typed meanwhile stays. */
export const fieldsOfCard = ({ Attach: _, ...card }: ReadCard, valueAt: (field: string) => unknown) =>
  Object.fromEntries(Object.entries(card).filter(([field]) => !valueAt(field)));
