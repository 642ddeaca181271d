/*
 * Content is shown here that others have written, along with pictures, a running line and icons,
 * all on the gallery's component pages. One app serves every test, so each opens the page it needs
 * and leaves nothing behind that would disturb the next. Much is measured in the browser itself,
 * by boxes, computed styles and running animations, because the text alone would not tell whether
 * something is covered, moved or hidden.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp } from './app';
import { moveFingers } from './fingers';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());

test('HTML written by others shows its tables, styles and pictures, and nothing in it runs', async () => {
  const { page } = app;
  const requests: string[] = [];
  // Listening starts before the page opens, so that requests made while the content is being built
  // are caught as well.
  page.on('request', request => requests.push(request.url()));
  await app.open('/components/html');
  const content = page.locator('.html-content').first();
  // The tag has to be readable as plain text, which shows that it was not taken as markup.
  await content.getByText("<script>document.title = 'script'</script>").waitFor();
  await content.getByText('<iframe src="https://example.com/">').waitFor();
  expect(await content.locator('table[border="1"] td').count()).toBe(2);
  expect(await content.locator('h3').evaluate(title => getComputedStyle(title).color)).toBe(
    'rgb(36, 80, 208)',
  );

  // Every link that could run something is clicked, and the title has to stay as it was.
  for (const link of await page.locator('#user-content-bad-link').all()) await link.click();
  expect(await page.title()).toBe('Gallery');
  const active = '.html-content :is(script, iframe, [onerror], [href^="javascript"])';
  expect(await page.locator(active).count()).toBe(0);
  expect(await page.locator('#bare').innerText()).not.toContain('<iframe');
  expect(requests.filter(url => url.includes('example.com'))).toEqual([]);
  // Styles can't lay a part of it over the rest of the page.
  const cover = await page.locator('#user-content-cover').first().boundingBox();
  // The covering element must measure exactly what its own content block does, so nothing reaches
  // beyond it.
  expect(cover).toEqual(await content.boundingBox());
});

test('what people type keeps its lines, and a signature comes from the server', async () => {
  const { page } = app;
  await app.open('/components/html');
  const lines = await page.locator('#opinion').innerText();
  // The sign < has to survive as a character, and the line break as a break.
  expect(lines.split('\n')).toEqual(['金额<100 的不用送审', '同意']);
  const src = await page.locator('#signature img').getAttribute('src');
  expect(src).toMatch(/api\/File\/Picture\/GetPicture\?BindTableID=7$/);
});

test('a link opens beside the client, which stays where it is', async () => {
  const { page } = app;
  await app.open('/components/html');
  // Waiting for the popup has to begin before the tap; a window that opened in between would be
  // missed.
  const [opened] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByRole('link', { name: '检修安排' }).first().tap(),
  ]);
  await opened.close();
  // Routes live in the hash, so a link to a place within the text must not put its own target
  // there.
  await page.getByText('本页安排').first().tap();
  expect(page.url()).toMatch(/#\/components\/html$/);
  // The phone's dialler takes no place of its own.
  const call = page.getByRole('link', { name: '客服中心' }).first();
  expect(await call.getAttribute('target')).toBeNull();
});

test('the viewer begins with the picture that was tapped, swipes, zooms and closes on a tap', async () => {
  const { page } = app;
  await app.open('/components/html');
  const pictures = page.locator('.html-content').first().locator('img');
  // Gives the index of the picture whose middle lies within 2 px of x = 195. While pictures slide
  // there may be none, which gives -1 and keeps the poll going.
  const shown = () =>
    page
      .locator('.image-viewer-slide img')
      .evaluateAll(images =>
        images.findIndex(
          image => Math.abs(image.getBoundingClientRect().x + image.clientWidth / 2 - 195) < 2,
        ),
      );
  await pictures.nth(2).tap();
  await expect.poll(shown).toBe(2);
  await page.waitForTimeout(350);

  // A swipe to the right brings the picture before: from index 2 to 1.
  await moveFingers(page, { from: [60, 420], to: [330, 420] });
  await expect.poll(shown).toBe(1);

  const slide = page.locator('.image-viewer-slide img').nth(1);
  const width = () => slide.evaluate(image => Math.round(image.getBoundingClientRect().width));
  const before = await width();
  // Two fingers start 40 px apart and end 160 px apart, four times as far. More than double the
  // width is asked for, which leaves room for how the viewer counts.
  await moveFingers(page, { from: [175, 420], to: [115, 420] }, { from: [215, 420], to: [275, 420] });
  await expect.poll(width).toBeGreaterThan(2 * before);

  await page.touchscreen.tap(195, 420);
  await page.locator('.image-viewer').waitFor({ state: 'detached' });
});

test('a long line begins each pass with its first words, and leaves time to read them', async () => {
  const { page } = app;
  await app.open('/components/choice');
  const line = page.locator('.marquee-frame > div');
  const animations = () => line.evaluate(element => element.getAnimations().length);
  await expect.poll(animations).toBe(1);
  // Finishing the running pass saves waiting for it, and a second animation shows that the next
  // has been set up.
  await line.evaluate(element => element.getAnimations()[0].finish());
  await expect.poll(animations).toBe(2);
  const offset = await line.evaluate(
    element => element.getBoundingClientRect().left - element.parentElement!.getBoundingClientRect().left,
  );
  // At the start of the new pass the line still stands at the left edge of its frame, so its first
  // words can be read.
  expect(offset).toBe(0);
});

test('an icon font takes the place of the drawings that it has glyphs for', async () => {
  const { page } = app;
  await app.open('/components/display');
  const drawings = page.locator('.card .icon:not([href]) svg');
  await drawings.first().waitFor();
  // The class is set, measured and removed within one call, so no other test finds the page with
  // it.
  const seen = await drawings.evaluateAll(all => {
    document.documentElement.classList.add('icon-font');
    const isSeen = all.map(drawing => drawing.checkVisibility());
    document.documentElement.classList.remove('icon-font');
    return isSeen;
  });
  // Only the first drawing has a glyph and gives way; the other four must stay visible, or their
  // icons would be blank.
  expect(seen).toEqual([false, true, true, true, true]);
});
