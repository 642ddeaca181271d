import { formatDate } from './dates';

/** Makes a file of a data address ("data:image/png;base64,…"). */
export function dataUrlToFile(dataUrl: string, name: string): File {
  const [head, base64] = dataUrl.split(',', 2);
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index);
  return new File([bytes], name, { type: head.slice(head.indexOf(':') + 1).split(';', 1)[0] });
}

/** Names the file by the prefix and the time; an empty address gives an empty text. */
const namedByTime =
  (extension: string) =>
  (dataUrl: string | null | undefined, prefix = ''): File | '' =>
    dataUrl ? dataUrlToFile(dataUrl, prefix + formatDate(new Date(), 'yyyyMMddhhmmss') + extension) : '';

export const dataUrlToJpgFile = namedByTime('.jpg');
export const dataUrlToWavFile = namedByTime('.wav');

export function readAsDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}
