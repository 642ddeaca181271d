/*
 * Compares uploading through the gallery's attachment list with bare requests for the same files.
 * The files are written to a temporary folder, given to the component's input, then to a plain
 * input added to the same page. Memory is read from the system's records of the browser's
 * processes, which needs Linux.
 */
import { randomBytes } from 'node:crypto';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const megabyte = 1024 ** 2;

/**
 * `VmHWM` is the most memory a process has ever held, in units of 1024 bytes. A process that has
 * ended meanwhile counts as 0.
 */
async function largestRenderer(browser) {
  const devtools = await browser.newBrowserCDPSession();
  const { processInfo } = await devtools.send('SystemInfo.getProcessInfo');
  const sizes = processInfo
    .filter(({ type }) => type === 'renderer')
    .map(async ({ id }) => {
      const status = await readFile(`/proc/${id}/status`, 'utf8').catch(() => '');
      return 1024 * Number(/VmHWM:\s*(\d+)/.exec(status)?.[1] ?? 0);
    });
  return Math.max(...(await Promise.all(sizes)));
}

/**
 * Uploads 80 MB in files of 10 MB through the attachment list of the gallery, then the same files in plain requests.
 * Answers both times in milliseconds, and the bytes by which the page's memory grew at its peak under the component.
 */
export async function measureUpload(page, galleryUrl) {
  const folder = await mkdtemp(join(tmpdir(), 'upload-'));
  const files = Array.from({ length: 8 }, (_, index) => join(folder, `${index + 1}.bin`));
  try {
    for (const file of files) await writeFile(file, randomBytes(10 * megabyte));
    await page.goto(`${galleryUrl}#/attachments/edit/2`);
    const input = page.locator('.attach input[type=file]').first();
    await input.waitFor({ state: 'attached' });
    await page.waitForTimeout(1000);
    const before = await largestRenderer(page.context().browser());

    let start = Date.now();
    await input.setInputFiles(files);
    // Progress has to be seen once before waiting for its end; otherwise that wait could be over
    // before the upload began.
    await page.locator('.attach-file .progress').last().waitFor();
    await page.waitForFunction(() => !document.querySelector('.attach-file .progress'), null, { timeout: 0 });
    const component = Date.now() - start;
    // Has to be read before the plain requests: a peak never falls, so theirs would be included.
    const memory = (await largestRenderer(page.context().browser())) - before;

    await page.evaluate(() => {
      const plain = document.body.appendChild(document.createElement('input'));
      Object.assign(plain, { type: 'file', multiple: true, id: 'plain' });
    });
    await page.locator('#plain').setInputFiles(files);
    start = Date.now();
    await page.evaluate(async () => {
      // The plain requests borrow the token that the page keeps for its session.
      const token = Object.entries(sessionStorage).find(([key]) => key.startsWith('AnonymousToken_'))[1];
      const send = file => {
        const body = new FormData();
        body.append('file', file);
        return fetch('../../api/File/Picture/UploadIMG', {
          method: 'POST',
          body,
          headers: { Authorization: token },
        });
      };
      await Promise.all([...document.querySelector('#plain').files].map(send));
    });
    return { component, plain: Date.now() - start, memory };
  } finally {
    await rm(folder, { recursive: true });
  }
}
