/*
 * Sets up the base page with edition 2 and the fixed platform iosAfter, whatever the device is,
 * and shows a remark as HTML in a card.
 */
import { HtmlContent } from '@/components/HtmlContent';
import { connectPage } from '@/framework/connectPage';
import { PlatformType } from '@/framework/utils/host';
import { BaseNewFeaturePage } from './BaseNewFeaturePage';

export class NewFeaturePage extends BaseNewFeaturePage {
  protected override edition = 2;

  protected override getPlatform() {
    return PlatformType.iosAfter;
  }

  protected override renderRemark(remark: string) {
    return <HtmlContent className="card new-features" html={remark} />;
  }
}

export const Page = connectPage(NewFeaturePage);
