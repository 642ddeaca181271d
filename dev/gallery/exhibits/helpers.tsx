/*
 * Gathers shared dialogs, device calls, face photo remarks and review tags on one page, where they
 * can be tried by hand. Two lists drive it: the review states, drawn with their colour and tag,
 * and the labelled actions, drawn as buttons that run them. The page loads nothing and keeps no
 * state of its own.
 */
import { confirmDialog, dialPhone } from '@/components/asking';
import { confirmClearCache, getGeoPosition } from '@/components/device';
import { faceRequirements, picValidRemark } from '@/components/faces';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { toastError } from '@/framework/toastError';
import { ReviewStatus, reviewStatusColor, reviewStatusTag } from '@/shared/reviews';

/**
 * The label is also the React key of its button, so two actions can't share one.
 */
const actions: [label: string, run: () => unknown][] = [
  ['确认', () => confirmDialog({ text: '确认提交？' })],
  ['拨号', () => dialPhone('0571-88160110')],
  ['没有号码', () => dialPhone('')],
  ['出错', () => toastError({ errmsg: '服务暂时不可用' })],
  ['清理缓存', confirmClearCache],
  ['当前定位', getGeoPosition],
];
/**
 * Drawn in this order; each status is a React key as well, so it may stand here only once.
 */
const statuses = [ReviewStatus.Wait, ReviewStatus.Pass, ReviewStatus.Reject];

class HelpersPage extends PageBase {
  override headerContent = '提示与标签';
  override showloading = false;

  /**
   * The buttons call run without arguments. Passed straight to onClick, confirmClearCache and
   * getGeoPosition would get the click event as their first argument.
   */
  override renderBody() {
    return (
      <>
        <section className="card">
          {statuses.map(status => (
            <p key={status} className="title">
              <span className={reviewStatusColor(status)}>审批单</span>
              {reviewStatusTag(status)}
            </p>
          ))}
        </section>
        <section className="card">{faceRequirements()}</section>
        <section className="card">
          {picValidRemark({ IsValidPic: -1, PicValidRemark: '照片模糊，请重新采集' })}
        </section>
        <section className="card">
          {actions.map(([label, run]) => (
            <button
              key={label}
              type="button"
              className="link"
              style={{ marginRight: 16 }}
              onClick={() => run()}
            >
              {label}
            </button>
          ))}
        </section>
      </>
    );
  }
}

const routes = (match: Match) => <PageRoute path={`${match.path}/page`} component={HelpersPage} />;

export default { title: '提示与标签', pages: { 提示与标签: '/page' }, routes };
