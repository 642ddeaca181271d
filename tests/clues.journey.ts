/*
 * Leasing staff work on clues here, against a backend whose answers and data the tests can change
 * midway. The first journey follows one clue from a scanned card to its restoring, the second lets
 * a manager allot and publish clues, and the third loads pages by their address alone. Each test
 * opens its own app and assigns it to the shared variable, which the hook closes afterwards. A
 * call to disturb spoils the next matching request, so that the same step can be seen failing and
 * then working.
 */
import { afterEach, expect, test } from 'vitest';
import { type App, openApp, type Phone, signIn } from './app';
import { moveFingers, type Place } from './fingers';
import { field, says, swipeTo } from './hands';
import { installShell } from './shell';

let app: App;
afterEach(() => app.close());

/** Opens the clues in the gallery for somebody of the leasing staff. */
async function enter(phone: Phone, loginName: string, route = '/service/clues'): Promise<void> {
  await installShell(phone.page, { kind: 'ios' });
  await phone.open(route);
  const address = new URL(phone.page.url());
  // The name goes into the query, ahead of the hash that holds the route. A changed query makes
  // the browser load the document anew, which a changed hash alone would not do.
  address.search = `?as=${loginName}`;
  await phone.page.goto(address.href);
}

const isAt = (phone: Phone, title: string) =>
  expect.poll(() => phone.top().locator('.adm-nav-bar-title').innerText()).toBe(title);
const clue = (phone: Phone, name: string) => phone.top().locator('.record a, .row a', { hasText: name });
const said = (phone: Phone) => phone.top().locator('.follow-ups').innerText();

/** Keeps a finger on a button until it has been heard. */
async function speak(phone: Phone, button: string): Promise<void> {
  const held = phone.top().locator(button);
  // Its page may still be sliding in.
  await held.tap({ trial: true });
  // The trial tap above returns once the button is stable and can be hit, without touching it.
  // Measured earlier, the box could belong to a page on the move and the finger would miss.
  const { x, y, width, height } = (await held.boundingBox())!;
  const place: Place = [x + width / 2, y + height / 2];
  const touch = await phone.page.context().newCDPSession(phone.page);
  const [touchX, touchY] = place;
  await touch.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: touchX, y: touchY }],
  });
  // The finger is lifted only after the page shows that it listens, so the press can't be too
  // short to count.
  await phone.top().locator('.speaking').waitFor();
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('a card becomes a clue, which is followed up, talked about, voided and restored', async () => {
  app = await openApp({ gallery: true });
  await enter(app, 'zouminghui');
  await isAt(app, '我的线索');
  await app.button('添加').tap();
  // The shield lies over the popup at first, and the choice is tapped only when it has gone.
  await app.page.locator('.popup-shield').waitFor({ state: 'detached' });
  await app.button('扫一扫').tap();
  await expect.poll(() => field(app, '姓名').locator('input').inputValue()).toBe('沈佳怡');
  await app.button('保存').tap();
  await expect.poll(app.message).toBe('标签必选。');
  await app.top().getByText('重要').tap();
  await app.button('保存').tap();
  await app.top().getByText('线索添加成功!').waitFor();
  await app.top().getByText('13905712468').waitFor();
  await app.button('确定').tap();
  await isAt(app, '我的线索');
  // Save was tapped twice, and the single request proves that the one without a tag was stopped on
  // the phone.
  expect(app.backend.received('POST Clue/Clue/Post')).toHaveLength(1);

  // Typed and dictated, then spoken.
  await clue(app, '沈佳怡').tap();
  await isAt(app, '线索详情');
  // A picture of any category shows.
  app.backend.data.files.find(({ BindTableName }) => BindTableName === 'TQClue')!.CustomType = 3;
  const tab = (name: string) => app.top().getByRole('tab', { name }).tap();
  await tab('基本信息');
  await app.top().locator('.photos img').waitFor();
  await tab('跟踪记录');
  await app.button('键盘').tap();
  await app.button('请输入跟踪记录').tap();
  await isAt(app, '线索跟进');
  await app.page.getByPlaceholder('请输入洽谈纪要').fill('已加微信。');
  // Only the first recognition fails. The recording is kept, saving is refused as long as it has
  // no text, and 重新识别 then succeeds with the same recording.
  app.backend.disturb('GetDiscernVoice', { status: 503 });
  await speak(app, '.dictate');
  await app.top().getByText('语音没有转成文字').waitFor();
  await app.button('保存').tap();
  await says(app, '还有语音没有转成文字');
  await app.button('重新识别').tap();
  // The recognised words must be added behind what was typed, not replace it.
  await expect
    .poll(() => app.page.getByPlaceholder('请输入洽谈纪要').inputValue())
    .toMatch(/^已加微信。客户希望/);
  await app.button('保存').tap();
  await isAt(app, '线索详情');
  await expect.poll(() => said(app)).toContain('已加微信。');
  await app.button('语音').tap();
  // What doesn't arrive stays on the phone, even when the app is closed.
  app.backend.disturb('DiscernVoiceAddTrack', { status: 503 });
  await speak(app, '.hold');
  await app.top().getByText('语音可能已经发出').waitFor();
  await app.page.reload();
  await app.button('重新发送').tap();
  await app.button('确定').tap();
  // Two entries are right: the typed one and the spoken one. A third would mean that sending again
  // had stored the recording twice.
  await expect.poll(() => app.top().locator('.follow-ups > li').count()).toBe(2);
  expect(await app.button('重新发送').count()).toBe(0);

  // A manager says what to do, and is answered: after a refusal with the text that was typed.
  const manager = await app.newPhone();
  // The manager opens the very page that the first phone shows: its hash without the leading # is
  // the route.
  await enter(manager, 'guchen', new URL(app.page.url()).hash.slice(1));
  await manager.top().getByText('已加微信。').tap();
  await isAt(manager, '我要批示');
  // After a reload the page has only its address to go by, and must still know which entry the
  // instruction is for.
  await manager.page.reload();
  await isAt(manager, '我要批示');
  await manager.page.getByPlaceholder('请输入批示内容').fill('先约看房');
  await manager.button('保存').tap();
  await manager.top().locator('.reply').waitFor();
  // The instruction was written on another phone, so the clue is left and opened again to see it.
  await app.back();
  await clue(app, '沈佳怡').tap();
  await app.top().locator('.reply .link').tap();
  await app.button('键盘').tap();
  const answer = app.page.getByPlaceholder('请输入回复顾晨');
  await answer.fill('周三下午');
  // The refusal hits the first attempt only. The text has to stay in the field, as the second tap
  // on 发送 sends it without typing again.
  app.backend.disturb('POST Clue/ClueTrace', { status: 400, body: { errmsg: '内容含有敏感词' } });
  await app.button('发送').tap();
  await says(app, '内容含有敏感词');
  expect(await answer.inputValue()).toBe('周三下午');
  await app.button('发送').tap();
  await expect.poll(() => said(app)).toContain('[邹明辉]回复[顾晨]:周三下午');
  // Four requests have arrived by now: the typed note, the instruction, the refused reply and the
  // accepted one. The gaps skip the first and the third.
  const [, instruction, , reply] = app.backend.received('POST Clue/ClueTrace').map(({ body }) => body);
  expect(instruction).toMatchObject({ Layer: 2, ToInputer: '邹明辉' });
  // The reply hangs on the same parent as the instruction it answers; what tells them apart is
  // whom they are addressed to.
  expect(reply).toMatchObject({ Layer: 2, ParentID: instruction.ParentID, ToInputer: '顾晨' });

  await app.button('语音').tap();
  await app.button('更多').tap();
  await app.top().getByText('作废').tap();
  await app.page.getByPlaceholder('请输入作废理由').fill('预算未批');
  // The first 确认 hands in the reason, the second answers the question that follows. Restoring goes
  // through the same two steps.
  await app.button('确认').tap();
  await app.page.getByText('是否确认作废?').waitFor();
  await app.button('确认').tap();
  await isAt(app, '我的线索');
  await app.top().getByText('已作废').tap();
  await clue(app, '沈佳怡').tap();
  await app.top().getByText('预算未批').waitFor();
  await app.button('恢复').tap();
  await app.page.getByPlaceholder('请输入恢复理由').fill('预算已批');
  await app.button('确认').tap();
  await app.page.getByText('是否确认恢复?').waitFor();
  await app.button('确认').tap();
  await isAt(app, '我的线索');
  await expect.poll(() => clue(app, '沈佳怡').count()).toBe(0);
});

test('managers allot clues; what somebody else was faster to grab is gone', async () => {
  app = await openApp({ gallery: true });
  // The failed answer leaves the pool button out until 再试一次 asks again; everything between has to
  // work without it.
  app.backend.disturb('GetClueConfig', { status: 500 });
  await enter(app, 'guchen');
  await isAt(app, '线索库-待分配');
  const row = app.top().locator('.adm-swipe-action', { hasText: '林见深' });
  // The row's place depends on the list, so it is measured. The swipe runs 200 px to the left, 24
  // px below the row's upper edge, and uncovers its buttons.
  const { y } = (await row.boundingBox())!;
  await moveFingers(app.page, { from: [280, y + 24], to: [80, y + 24] });
  await row.getByText('分配', { exact: true }).tap();
  await app.button('确定').tap();
  await says(app, '至少选择一项');
  await app.page.getByRole('dialog').getByText('方雨桐').tap();
  // Whoever works in another park is not offered.
  expect(await app.page.getByRole('dialog').getByText('邹明辉').count()).toBe(0);
  await app.button('确定').tap();
  await says(app, '线索分配成功');
  await expect.poll(() => clue(app, '林见深').count()).toBe(0);

  // Whether there is a pool could not be asked.
  expect(await app.button('抢单池').count()).toBe(0);
  await app.page.getByText('再试一次').tap();
  await swipeTo(app, '唐若谷', '发布');
  await app.page.getByRole('dialog', { name: '发布确认' }).getByText('发布至抢单池吗？').waitFor();
  await app.button('确认').tap();
  await says(app, '发布成功');
  await app.button('抢单池').tap();
  await clue(app, '方远舟').waitFor();
  // The list has already loaded, so the phone still offers this clue while the backend holds it as
  // allotted. Changed before that, the clue might never have been listed.
  Object.assign(app.backend.data.clues.find(({ FullName }) => FullName === '方远舟')!, { IsAllot: true });
  await app.top().locator('.row', { hasText: '方远舟' }).locator('button').tap();
  await says(app, '已被其他人抢走');
  await expect.poll(() => clue(app, '方远舟').count()).toBe(0);

  // On a small phone with large type names are still read whole.
  await app.page.setViewportSize({ width: 320, height: 640 });
  await app.page.addStyleTag({ content: 'html:root { --text-s: 18.2px; --text-m: 20.8px }' });
  // Text wider than its box is cut off, so the number of such names has to be zero.
  const cut = (names: Element[]) => names.filter(name => name.scrollWidth > name.clientWidth).length;
  expect(await app.top().locator('.who strong').evaluateAll(cut)).toBe(0);
});

test('the pages under the personal area open by their address, and lead back', async () => {
  app = await openApp();
  await app.open('/login');
  await signIn(app.page, 'zouminghui');
  // Opens a route and reloads it, so that nothing kept in memory from earlier pages can help.
  const cold = async (route: string) => {
    await app.open(route);
    await app.page.reload();
  };
  await cold('/my/addCluesTrack?isShortcut=true');
  await app.top().getByText('请选择线索', { exact: true }).tap();
  await app.page.getByRole('dialog').getByText('周雨航').tap();
  await app.button('确定').tap();
  await app.page.getByRole('dialog').waitFor({ state: 'detached' });
  // One character more than the limit of 300, so the save must be refused.
  await app.page.getByPlaceholder('请输入洽谈纪要').fill('字'.repeat(301));
  await app.button('保存').tap();
  await says(app, '最大长度为300');
  await app.page.getByPlaceholder('请输入洽谈纪要').fill('电话没有接通');
  await app.button('保存').tap();
  await expect.poll(app.route).toBe('#/my');

  // What has become of a card doesn't lead back to it.
  await cold('/my/cluesSweepcodeCard/2/cardsuccess/3017/2');
  await app.top().getByText('联系人添加成功!').waitFor();
  // Going back lands in the personal area, past the card pages that the address still names.
  await app.back();
  await expect.poll(app.route).toBe('#/my');

  // The person is written as saved, whatever stands on the card that was taken last.
  await cold('/my/cluesSweepcodeCard/2/cardsuccess/3017/2/relevanceCustomer/3017');
  await app.top().getByText('启帆建筑设计事务所').tap();
  await app.button('确认关联').tap();
  await expect.poll(app.route).toBe('#/home');
  // The last PUT is the one that ties the person to the customer; the customer's name serves as
  // the value.
  expect(app.backend.received('PUT Personal').pop()!.body).toMatchObject({
    FullName: '程立',
    Mobile: '13957120303',
    BindTableName: 'TQCustomer',
    BindTableValue: '启帆建筑设计事务所',
  });
});
