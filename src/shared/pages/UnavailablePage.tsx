/*
 * Renders a fixed notice that the feature is not open yet, with one button below it that calls the
 * page's own goBack; the body depends on no state.
 */
import { NoData } from '@/framework/frame/NoData';
import { PageBase } from '@/framework/PageBase';

/** Stands where a feature will be. */
export class Page extends PageBase {
  override showloading = false;

  override renderBody() {
    return (
      <NoData
        text={
          <>
            该功能尚未开放
            <button
              type="button"
              className="adm-button adm-button-default adm-button-block"
              onClick={() => this.goBack()}
            >
              返回
            </button>
          </>
        }
      />
    );
  }
}
