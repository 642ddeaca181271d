/*
 * Takes in files, binds them to records and hands them out as downloads, pictures or preview
 * pages. A file arrives whole or in chunks and first lies in data.files without an owner; a later
 * commit writes the record's table and ID on it, and filesOf finds it by these. Uploads that are
 * still incomplete wait in backend.uploads between requests. Removing a file from a record only
 * clears its BindTableID, so it stays in data.files.
 */
import { type Call, type Controllers, FileAnswer, Refusal, requireToken } from '../backend.ts';
import { drawing, newFile, type StoredFile } from '../data/files.ts';
import { nameOf } from '../data/people.ts';
import { now } from '../data/times.ts';
import { asked, found, requireFixed } from '../lists.ts';

/**
 * 5 * 1024 * 1024 bytes. Each chunk but the last must have exactly this size, so the client has to
 * cut its files the same way.
 */
const chunkSize = 5_242_880;

/** A file under way: the pieces that have arrived, or what the last one has made of them. */
export interface Upload {
  /**
   * The index is the number of the chunk. There are no gaps, as takeChunk refuses a chunk that
   * skips ahead.
   */
  pieces: Uint8Array[];
  file?: StoredFile;
}

/** What may be shown by its type. Anything else that users send is only downloaded: it could hold a script. */
const harmless = /^(image\/(jpeg|png|gif|webp|bmp|heic)|application\/pdf|video\/\w+)$/;

/**
 * Leaves out the content, so lists and answers carry only what describes the file.
 */
export const answerOf = ({ content: _, ...file }: StoredFile) => file;

function store({ data, token }: Call, name: string, type: string, content: Uint8Array): StoredFile {
  const isHarmless = harmless.test(type);
  // Only what follows the last slash or backslash is kept, so 'pics/a.png' becomes 'a.png'. A type
  // that is not on the list, such as text/html, is stored as application/octet-stream.
  const file = newFile(name.replace(/^.*[\\/]/, ''), isHarmless ? type : 'application/octet-stream', content);
  data.files.push(Object.assign(file, { Inputer: token?.user?.RealName, InputTime: now() }));
  return file;
}

/** A whole file at once, as the rich-text editor sends its pictures. */
async function takePicture(call: Call) {
  requireToken(call);
  const picture = call.body.file;
  // A form field can also arrive as plain text under this name, hence the check of its class.
  if (!(picture instanceof File)) throw new Refusal('没有收到图片');
  return answerOf(store(call, picture.name, picture.type, new Uint8Array(await picture.arrayBuffer())));
}

/**
 * Takes one chunk and answers undefined until the last one, which returns the stored file. The
 * chunks of a file have to arrive in order.
 */
async function takeChunk(call: Call) {
  requireToken(call);
  const { id: uid, backend } = call;
  const { id, name, type, file: part } = call.body;
  const [chunk, chunks, size] = ['chunk', 'chunks', 'size'].map(field => Number(call.body[field]));
  if (!(part instanceof Blob) || !id) throw new Refusal('没有收到文件');
  const bytes = new Uint8Array(await part.arrayBuffer());

  // Both the id of the route and that of the file are in the key, so files sent under the same
  // route id do not mix.
  const key = `${uid}/${id}`;
  const upload: Upload = backend.uploads.get(key) ?? { pieces: [] };
  backend.uploads.set(key, upload);
  // A piece comes again when its answer was lost on the way.
  if (upload.file) return answerOf(upload.file);
  // With two pieces stored, chunk 2 is the next one and chunk 1 a repeat that overwrites its own
  // place; chunk 3 would leave a gap and is refused.
  if (chunk > upload.pieces.length) throw new Refusal('文件分片的顺序不正确');
  // The last chunk holds the rest: 12,000,000 bytes in 3 chunks leave 12,000,000 - 2 * 5,242,880 =
  // 1,514,240.
  const expected = chunk === chunks - 1 ? size - chunk * chunkSize : chunkSize;
  if (bytes.length !== expected || bytes.length > chunkSize) throw new Refusal('文件分片的大小不正确');
  upload.pieces[chunk] = bytes;
  if (chunk < chunks - 1) return undefined;

  upload.file = store(call, name, type, Buffer.concat(upload.pieces));
  // Lets go of the pieces, now that the joined file answers repeats.
  upload.pieces = [];
  return answerOf(upload.file);
}

/**
 * Applies what a form has added and removed to the files of one record.
 */
function commit(call: Call): void {
  requireToken(call);
  const { body, data } = call;
  const { BindTableName, BindTableID, CustomType, AddIDs, DeleteIDs, FileUsage, UploadID } = body;
  requireFixed(body, { IsChunk: true });
  if (UploadID === '') throw new Refusal('上传编号不正确');
  // A form without changes to its files ends here, before the record is asked for, so it need not
  // name one.
  if (!AddIDs.length && !DeleteIDs.length) return;
  if (!BindTableName || !BindTableID) throw new Refusal('没有指明附件所属的记录');
  const usages = FileUsage.map((usage: any) => [usage.AttachID, usage.FileUsage]);
  const usageOf = new Map<number, string>(usages);
  // The position in FileUsage is also the order on the screen: IDs 9 and 4 in this order map to 0
  // and 1.
  const place = new Map<number, number>(usages.map(([id]: [number], index: number) => [id, index]));
  for (const file of data.files) {
    const isOwn = file.BindTableName === BindTableName && file.BindTableID === Number(BindTableID);
    // isOwn is read before this line clears the binding, so an ID in both lists is released and
    // then bound again.
    if (isOwn && DeleteIDs.includes(file.ID)) file.BindTableID = undefined;
    // Only a free file or one of this record can be added; a file bound to another record stays
    // there.
    if (AddIDs.includes(file.ID) && (isOwn || !file.BindTableID)) {
      const record = { BindTableName, BindTableID: Number(BindTableID), CustomType };
      Object.assign(file, record, { FileUsage: usageOf.get(file.ID) });
    }
  }
  // They stay in the order in which the user saw them.
  data.files.sort((one, other) => (place.get(one.ID) ?? -1) - (place.get(other.ID) ?? -1));
}

function filesOf({ query, data }: Call): StoredFile[] {
  // The query may name several types, as in '1,2', and an empty one filters nothing. With
  // FileUsage it is the other way round: the file holds the list and the query asks for one entry.
  const categories = asked(query, 'CustomType').split(',').filter(Boolean);
  const usage = asked(query, 'FileUsage');
  return found(data.files, query, { same: ['BindTableName', 'BindTableID'] })
    .filter(({ CustomType }) => !categories.length || categories.includes(String(CustomType)))
    .filter(({ FileUsage = '' }) => !usage || FileUsage.split(',').includes(usage));
}

function serve(file?: StoredFile): FileAnswer {
  if (!file) throw new Refusal('文件不存在', 404);
  return new FileAnswer(file.FileType, file.content);
}

/**
 * parseInt stops at the first character that is no digit, so '12.jpg' finds file 12.
 */
const byID = ({ id, data }: Call) => data.files.find(({ ID }) => ID === Number.parseInt(id, 10));

/**
 * Given as the address when a record has no picture; the route for nopic.jpg at the end draws it.
 */
const noPicture = '~/Assets/Images/nopic.jpg';

/** What stands for a record without a picture of its own: a person's first character, or a house. */
function standIn({ query, data }: Call): FileAnswer {
  const id = Number(query.get('BindTableID'));
  // Only accounts get a letter. For other tables, or an unknown person, the drawing is used.
  const person = query.get('BindTableName') === 'SysAccount' && data.people.find(({ ID }) => ID === id);
  const picture = person
    ? `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80" width="160" height="160">
        <rect width="80" height="80" fill="#dfe7fc"/>
        <text x="40" y="52" font-size="34" text-anchor="middle" font-family="sans-serif" fill="#2450d0">${nameOf(person)[0]}</text>
      </svg>`
    : drawing('');
  return new FileAnswer('image/svg+xml', picture);
}

/**
 * Shared by File/Index and File/Picture, which therefore list and bind files in the same way.
 */
const stored = {
  'GET GetAll': (call: Call) => filesOf(call).map(answerOf),
  'POST Post': commit,
};

/** The documents of the samples are made of text alone, so they come as a page of it. */
const isSampleDocument = ({ FileType, content }: StoredFile) =>
  typeof content === 'string' && FileType.startsWith('application/');

function previewOf(call: Call): string {
  const file = byID(call);
  if (!file) throw new Refusal('文件不存在');
  // A sample document leads to the page that drawPage makes; any other file is shown from its own
  // address, with '~/' turned into '/api/'.
  return isSampleDocument(file) ? `/api/File/Convert/Page/${file.ID}` : file.Url.replace('~/', '/api/');
}

const preview = { 'GET Preview': previewOf };

function drawPage(call: Call): FileAnswer {
  // The name goes into HTML, so the characters that could open a tag or an entity are dropped.
  const title = byID(call)?.FileName.replace(/[<&]/g, '');
  return new FileAnswer(
    'text/html; charset=utf-8',
    `<!doctype html><meta name="viewport" content="width=device-width">
    <body style="margin: 24px; font-family: sans-serif"><h1>${title}</h1><p>第 1 页，共 1 页</p></body>`,
  );
}

export const files: Controllers = {
  'File/Index': {
    ...stored,
    'POST UploadChunk': takeChunk,
    'GET Download': call => serve(byID(call)),
  },
  'File/Picture': {
    ...stored,
    'GET GetPicture': call => {
      // The samples are drawings, sharp at every width.
      if (asked(call.query, 'FileWidth') === '0') throw new Refusal('图片宽度不正确');
      // The last file in stored order is the picture, and commit keeps that order as the user saw
      // it.
      const picture = filesOf(call).at(-1);
      return picture ? serve(picture) : standIn(call);
    },
    'GET GetPictureUrl': call => filesOf(call).at(-1)?.Url ?? noPicture,
    'POST UploadIMG': takePicture,
    'GET GetPictureUrls': call => filesOf(call).map(({ Url }) => Url),
    'DELETE DeleteAll': call => {
      requireToken(call);
      for (const file of filesOf(call)) file.BindTableID = undefined;
    },
  },
  'File/Store': { 'GET Get': call => serve(byID(call)) },
  'File/Convert': { ...preview, 'GET Page': drawPage },
  'File/ConvertExt': preview,
  'Assets/Images': { 'GET nopic.jpg': () => new FileAnswer('image/svg+xml', drawing('暂无图片')) },
};
