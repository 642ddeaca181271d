import { attachService, type UploadAnswer } from '@/api/files/services';
import { RequestFailure } from '@/framework/http/failures';
import { isAboutToken } from '@/framework/http/HttpClient';

/** A connection on which nothing has moved for so long is dead: as a rule the phone has changed its network. */
const patience = 90_000;

interface Chunk {
  address: string;
  body: FormData;
  /** Receives the number of bytes that have gone out. */
  onProgress: (sent: number) => void;
  signal: AbortSignal;
}

/** After the last piece, the stored file; the others may have no answer. */
type ChunkAnswer = Partial<UploadAnswer> & { errmsg?: string };

const refusals: Record<number, string> = { 403: '无权限。', 413: '文件太大，服务器没有收下' };

/** The server would turn the file down again, unless it is about the token or came at a bad moment. */
const isRefused = (status: number) => status >= 400 && status < 500 && ![401, 408, 425, 429].includes(status);

/** Pages come from what stands between the phone and the server: the login of a free network, a busy gateway. */
const isPage = (text: string) => /^\s*</.test(text);

function parse(text: string): ChunkAnswer | undefined {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

function post(
  { address, body, onProgress, signal }: Chunk,
  token?: string,
): Promise<ChunkAnswer | undefined> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    const stop = () => request.abort();
    let timer: ReturnType<typeof setTimeout>;
    const waitOn = () => {
      clearTimeout(timer);
      timer = setTimeout(stop, patience);
    };
    request.open('POST', address);
    if (token) request.setRequestHeader('Authorization', token);
    request.upload.onprogress = ({ loaded }) => {
      waitOn();
      onProgress(loaded);
    };
    request.onloadend = () => {
      clearTimeout(timer);
      signal.removeEventListener('abort', stop);
      const { status, responseText } = request;
      const answer = parse(responseText);
      if (status >= 200 && status < 300 && !isPage(responseText)) resolve(answer);
      else if (status === 400 && answer) reject(answer);
      else if (isRefused(status)) reject({ errmsg: refusals[status] ?? '服务器没有收下文件' });
      else reject(new RequestFailure(status, '网络不稳定，请稍后再试。'));
    };
    signal.addEventListener('abort', stop);
    waitOn();
    request.send(body);
  });
}

/** Sends one piece of a file, and once more when the token has run out on the way. */
export async function sendChunk(chunk: Chunk): Promise<ChunkAnswer | undefined> {
  const token = attachService.getToken();
  try {
    return await post(chunk, token);
  } catch (failure) {
    if (!isAboutToken(failure) || chunk.signal.aborted) throw failure;
    if (token === attachService.getToken()) await attachService.http.renewToken(failure);
    if (chunk.signal.aborted) throw failure;
    return post(chunk, attachService.getToken());
  }
}
