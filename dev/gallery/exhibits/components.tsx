/*
 * Lays out the shared components on a handful of pages with sample data, ordinary cases next to
 * odd ones. Everything derives from the table called pages: pageOf turns an entry into a page
 * class, shown pairs that class with the entry's key, and both the routes and the links of the
 * default export are made from shown. Adding an entry is therefore enough to get a page, its route
 * and its link.
 */
import filter from '@tabler/icons/outline/filter.svg?raw';
import search from '@tabler/icons/outline/search.svg?raw';
import tool from '@tabler/icons/outline/tool.svg?raw';
import { type ReactNode, useState } from 'react';
import type { DeptTreeNode } from '@/api/contacts/records';
import { Badge } from '@/components/Badge';
import { CachedImage } from '@/components/CachedImage';
import { ConfirmModal } from '@/components/ConfirmModal';
import { CountBadge } from '@/components/CountBadge';
import { CountdownButton } from '@/components/CountdownButton';
import { DateRangePicker } from '@/components/DateRangePicker';
import { DotLabel } from '@/components/DotLabel';
import { FaceCollect } from '@/components/FaceCollect';
import { FallbackImage } from '@/components/FallbackImage';
import { FloatingButton } from '@/components/FloatingButton';
import { HtmlContent } from '@/components/HtmlContent';
import { MapCard } from '@/components/MapCard';
import { MarqueeText } from '@/components/MarqueeText';
import { OptionPicker } from '@/components/OptionPicker';
import { SelectPanel } from '@/components/SelectPanel';
import { SkeletonList } from '@/components/SkeletonList';
import { TreeList } from '@/components/TreeList';
import { YearMonthPicker } from '@/components/YearMonthPicker';
import { ZoomImage } from '@/components/ZoomImage';
import { Icon } from '@/framework/frame/Icon';
import { LoadingSpinner } from '@/framework/frame/LoadingSpinner';
import { Failed, NoData } from '@/framework/frame/NoData';
import { RefreshSpinner } from '@/framework/frame/RefreshSpinner';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match, PageComponent } from '@/framework/routing';
import photo1 from '../../backend/pictures/banner-1.svg';
import photo2 from '../../backend/pictures/banner-2.svg';
import photo3 from '../../backend/pictures/banner-3.svg';

/**
 * Begins with the markup of an ordinary notice: a styled heading, relative, in-page and telephone
 * links, a table and pictures. Then come elements that act on the page if they get through. The
 * script, the onerror handler and the javascript link each write their own word into
 * document.title, so the title tells which one ran. The last div would cover the whole window, but
 * with pointer-events set to none it lets clicks pass.
 */
const notice = `
  <h3 style="text-align:center;color:#2450d0">关于电梯年度检修的通知</h3>
  <p>各位业主：<b>B座</b> 2 号电梯将于本周六 9:00 至 17:00 停运检修，请改乘 1 号电梯。详情见
    <a href="./notice/12">检修安排</a>或<a href="#plan">本页安排</a>，也可致电<a href="tel:057188000000">客服中心</a>。</p>
  <table border="1" width="100%"><tr><th>楼栋</th><th>时间</th></tr><tr><td>A座</td><td>9:00</td></tr></table>
  <p>${[photo1, photo2, photo3].map(photo => `<img width="30%" src="${photo}"> `).join('')}</p>
  <script>document.title = 'script'</script>
  <iframe src="https://example.com/"></iframe>
  <img src="missing.png" width="20" onerror="document.title = 'onerror'">
  <a id="bad-link" href="javascript:document.title='link'">点这里</a>
  <div id="cover" style="position:fixed;inset:0;z-index:9;pointer-events:none"></div>`;

/**
 * Num counts the direct children only: the root below gets 3 and 工程部 gets 2, while a department
 * without Childs has undefined and not 0.
 */
const department = (ID: number, DeptName: string, Childs?: DeptTreeNode[]): DeptTreeNode => ({
  ID,
  DeptName,
  Childs,
  ParentID: ID > 1 ? 1 : -1,
  Num: Childs?.length,
});
const departments = department(1, '澄明物业', [
  department(2, '工程部', [department(21, '强电班'), department(22, '暖通班')]),
  department(3, '秩序部'),
  department(4, '客服部'),
]);

/**
 * The index serves as the value, so the picker below with value 1 stands on 维修工单.
 */
const types = ['全部工单', '维修工单', '巡检工单'].map((label, value) => ({ label, value }));

/**
 * The bodies in pages become methods of class components, where hooks cannot be called, so the
 * open state needs a component of its own. Confirming and closing both just hide the dialog; the
 * reason typed in is not read.
 */
function RejectButton() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" className="adm-button" onClick={() => setOpen(true)}>
        驳回
      </button>
      <ConfirmModal
        visible={isOpen}
        title="确认驳回？"
        onClose={() => setOpen(false)}
        onOk={() => setOpen(false)}
      >
        <textarea className="adm-text-area-element" rows={2} placeholder="请填写驳回原因" />
      </ConfirmModal>
    </>
  );
}

/**
 * A component of its own for the same reason as RejectButton: it holds state. Each selection
 * replaces the whole text, so 工程部 and 客服部 chosen together would read 工程部、客服部.
 */
function Departments() {
  const [names, setNames] = useState('');
  return (
    <>
      <TreeList
        datas={[departments]}
        multiple={1}
        onSelected={chosen => setNames(chosen.map(({ DeptName }) => DeptName).join('、'))}
      />
      <p className="soft" style={{ padding: '12px 16px' }}>
        已选：{names}
      </p>
    </>
  );
}

/**
 * The key is the last segment of the page's path. The titles have to differ, because the default
 * export uses them as object keys and a repeated one would replace the earlier link.
 */
const pages: Record<string, { title: string; body: () => ReactNode }> = {
  display: {
    title: '展示组件',
    // CountBadge gets 0, 8, 99 and 120, so that an empty count and numbers of one, two and three
    // digits stand side by side. RefreshSpinner is called as a plain function with its text, not
    // rendered as an element.
    body: () => (
      <>
        <SelectPanel>
          <p className="card">只在没有页头时出现</p>
        </SelectPanel>
        <section className="card">
          <div>
            <Icon name="wuyebaoxiu" svg={tool} className="iconoa" />{' '}
            <Icon svg={search} href="#/components" aria-label="搜索" /> <Badge>12</Badge>{' '}
            <DotLabel color="#ff5b05">电梯检修通知</DotLabel>
          </div>
          <div style={{ marginBlock: 12 }}>
            {[0, 8, 99, 120].map(num => (
              <span key={num} style={{ marginRight: 40 }}>
                <CountBadge num={num}>
                  <Icon svg={tool} className="iconoa" />
                </CountBadge>
              </span>
            ))}
          </div>
          <div className="adm-pull-to-refresh-head" style={{ height: 50 }}>
            {RefreshSpinner('刷新中...')}
          </div>
          <SkeletonList count={2} height={16} />
          <SkeletonList type="circle" count={3} />
        </section>
        <section className="card">
          <NoData />
        </section>
        <section className="card">
          <Failed what="工单没有加载出来" retry={() => {}} />
        </section>
        <FloatingButton show multiple>
          <button type="button" aria-label="筛选">
            <Icon svg={filter} />
          </button>
        </FloatingButton>
      </>
    ),
  },
  loading: { title: '加载', body: () => <LoadingSpinner showback /> },
  pictures: {
    title: '图片',
    // The same components appear with a picture, without a source and with a file that does not
    // exist, so that what they show in place of a picture can be compared. The one with the
    // missing file also gets a name as its error text.
    body: () => (
      <>
        <section className="card">
          <h2 className="title">物品明细</h2>
          <div className="photos">
            <ZoomImage src={photo1} />
            <ZoomImage />
            <FallbackImage />
            <CachedImage />
            <CachedImage src={photo2} width={72} height={72} radius={8} />
            <CachedImage src="missing.png" width={72} height={72} radius={36} isErr isErrText="欧阳明" />
            <CachedImage src="" width={72} height={72} />
          </div>
        </section>
        <FaceCollect required />
        <MapCard address="杭州市文三路 90 号" />
      </>
    ),
  },
  html: {
    title: '公告',
    // The notice is shown twice: first with the default settings, then with encode off and one
    // more iframe whose opening bracket is an entity, so that it turns into a tag only if the text
    // is decoded. The opinion is plain text with a bare < and a line break, two things that
    // parsing as HTML could lose. The signature is a picture with a relative address. The ids tell
    // the later samples apart.
    body: () => (
      <>
        <section className="card">
          <HtmlContent html={notice} />
        </section>
        <section className="card">
          <HtmlContent id="bare" html={`${notice}&lt;iframe src="https://example.com/"&gt;`} encode={false} />
        </section>
        <section className="card">
          <HtmlContent id="opinion" html={'金额<100 的不用送审\n同意'} />
          <HtmlContent id="signature" html='<img src="File/Picture/GetPicture?BindTableID=7">' />
        </section>
      </>
    ),
  },
  choice: {
    title: '选择',
    // The pickers have empty handlers, so nothing on this page stores a choice and the values
    // passed in stay 1 and 2026. The countdown button calls the function it is given at once, with
    // no request before it. The latest date of the range is taken anew at each render.
    body: () => (
      <>
        <section className="card">
          <div className="title">
            <OptionPicker data={types} value={1} onChange={() => {}} />
            <span>
              <YearMonthPicker mode="year" value={2026} onChange={() => {}} />{' '}
              <YearMonthPicker onChange={() => {}} />
            </span>
          </div>
          <DateRangePicker maxDate={new Date()} />
          <p>
            <CountdownButton content="获取验证码" start={start => start()} />
          </p>
          <MarqueeText text="温馨提示：请关注停车券审批通过短信，审批通过后请在当天使用，过期作废" />
          <div style={{ marginTop: 12 }}>
            <RejectButton />
          </div>
        </section>
        <section className="adm-list">
          <Departments />
        </section>
      </>
    ),
  },
};

/**
 * Each call makes a new class, so it may run only once for an entry, as it does in shown while the
 * module loads. Called during a render, it would give React another component type each time, and
 * the page would be mounted afresh and lose its state. The body is taken over as renderBody
 * unchanged; being an arrow function, it cannot reach the page through this.
 */
const pageOf = ({ title, body }: (typeof pages)[string]): PageComponent =>
  class extends PageBase {
    override headerContent = title;
    override showloading = false;
    override canBack = true;
    override renderBody = body;
  };

const shown = Object.entries(pages).map(([name, page]) => ({ name, Page: pageOf(page) }));
/**
 * The key display gives the route /display below the exhibit's path, which is the address that the
 * default export links to.
 */
const routes = ({ path }: Match) =>
  shown.map(({ name, Page }) => <PageRoute key={name} path={`${path}/${name}`} component={Page} />);

export default {
  title: '组件',
  pages: Object.fromEntries(shown.map(({ name }) => [pages[name].title, `/${name}`])),
  routes,
};
