/*
 * Walks through the approval pages as a phone user would and checks both what the page shows and
 * what the backend received. The role is picked by `as` in the address, so one test can play the
 * person who asks and the person who decides. `rows` and `asked` read the current `app`, which is
 * opened anew before each test. Neither waits by itself, so a row or text has to be awaited before
 * a count or a query is trusted.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp, type Phone } from './app';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
afterEach(() => app.close());

const rows = (phone: Phone) => phone.top().locator('.approval');
/**
 * Takes the newest matching request, so call it after the rows it brought are on show; with no
 * such request it throws. Query values are compared as text, hence '1' and not 1.
 */
const asked = (action: string) => Object.fromEntries(app.backend.received(action).at(-1)!.query);

test('requests are found by tab, state, catalogue and text', async () => {
  await app.open('/approvals/approval?as=chenzhiyuan');
  await rows(app).first().waitFor();
  expect(asked('GetMyWaitTasks')).toMatchObject({ Flag: '1', pageIndex: '1', flowCatalogueIDs: '' });
  expect(await rows(app).filter({ hasText: '用章' }).textContent()).toContain('退回原因：合同附件缺少报价单');

  await app.button('我发起的').click();
  await rows(app).filter({ hasText: '提交给沈嘉宁' }).waitFor();
  await app.top().getByText('已办结').click();
  await rows(app).filter({ hasText: '第1批维修耗材报销' }).waitFor();
  expect(asked('GetProjects')).toMatchObject({ flag: '2', status: '-10' });
  await app.button('全部').click();
  await app.button('人事行政').click();
  await app.top().getByText('暂无数据').waitFor();

  // Another tab begins with what is still under way.
  await app.button('我经手的').click();
  await app.button('我发起的').click();
  // The choices made before had just emptied this same tab, so a row here means they were not
  // carried over.
  await rows(app).filter({ hasText: '春节返乡探亲' }).waitFor();
  await app.top().getByPlaceholder('搜索流水号、标题').fill('盖章');
  await expect.poll(() => rows(app).count()).toBe(1);

  await app.button('发起申请').click();
  await app.top().getByPlaceholder('搜索表单名').fill('用章');
  await app.top().getByText('用章申请').click();
  expect(decodeURIComponent(app.route())).toMatch(/catalogue\/create\/form\/6102\?flowName=用章申请$/);
});

test('a request that was sent back goes out again, and comes back with a new reason', async () => {
  const title = '电梯维保合同盖章';
  await app.open('/approvals/approval?as=chenzhiyuan');
  await rows(app).filter({ hasText: title }).click();
  await app.top().getByPlaceholder('请输入用章事由').fill(`${title}，一式四份`);
  // The request that belongs to it keeps its own form and buttons, and takes nothing from this one.
  await app.top().getByText('相关文件 (1)').click();
  await app.top().getByText('上一期电梯维保尾款').click();
  await app.button('已阅').waitFor();
  // `count()` doesn't wait, and would be 0 on a page still loading. Waiting for 已阅 first gives the
  // zero its meaning.
  expect(await app.top().getByText(title).count()).toBe(0);
  await app.back();
  expect(await app.top().getByPlaceholder('请输入用章事由').inputValue()).toBe(`${title}，一式四份`);
  await app.button('提交').click();
  await app.top().getByText('林晓彤').last().click();
  await app.button('确定').click();
  await expect.poll(() => app.message()).toBe('提交成功');

  // Leaving the document makes the next open a full load, so nothing held in memory for the first
  // person reaches the second.
  await app.page.goto('about:blank');
  await app.open('/approvals/approval?as=linxiaotong');
  await rows(app).filter({ hasText: '一式四份' }).click();
  await app.button('退回').click();
  await app.top().getByText('提交申请').waitFor();
  await app.button('退回').click();
  await app.top().locator('.fault').getByText('退回意见必填。').waitFor();
  await app.top().getByPlaceholder('请填写您的退回意见(必填)').fill('请写明页数');
  // The answer gets lost, but the request has gone back: it isn't sent again, whatever page asks for it.
  app.backend.disturb('POST WorkFlow/FlowProcess/ReturnProject', { lose: true });
  await app.button('退回').click();
  await app.button('知道了').click();
  await app.back();
  await expect.poll(app.layers).toBe(2);
  await app.button('退回').click();
  await expect.poll(() => app.message()).toBe('退回成功');
  // One for the whole test: the try with an empty opinion sent nothing, and the last 退回 succeeded
  // without a second request.
  expect(app.backend.received('ReturnProject')).toHaveLength(1);

  const maker = await app.newPhone();
  await maker.open('/approvals/approval?as=chenzhiyuan');
  await rows(maker).filter({ hasText: title }).getByText('退回原因：请写明页数').waitFor();
});

test('a page that decides on a request leads back when there is none', async () => {
  await app.open('/approvals/workflow/2?as=zhoumin');
  // Either outcome will do; the list just has to be loaded before the return page is opened with
  // no request chosen.
  await rows(app).first().or(app.top().getByText('暂无数据')).waitFor();
  await app.open('/approvals/workflow/2/return');
  await expect.poll(() => app.route()).not.toContain('return');
});
