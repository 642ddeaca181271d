import { type Call, Refusal } from './backend.ts';
import { newFile, type StoredFile } from './data/files.ts';

/** What records keep of a file that came in before them. */
export const attached = ({ ID, FileName, FilePath }: Pick<StoredFile, 'ID' | 'FileName' | 'FilePath'>) => ({
  ID,
  FileName,
  FilePath,
});

/** Stores what a form holds under a field: a recording, or the picture of a card. */
export async function keepUpload({ body, data }: Call, field: 'SourceVideo' | 'Sourceimage') {
  const upload = body[field];
  if (!(upload instanceof File) || !body.name) throw new Refusal('没有收到文件');
  const file = newFile(String(body.name), upload.type, new Uint8Array(await upload.arrayBuffer()));
  data.files.push(file);
  return file;
}
