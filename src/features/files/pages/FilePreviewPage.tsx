/*
 * Shows a document in a frame, either straight from its own address or from pages that the server
 * draws. The path decides: for a converted type componentDidMount() requests previewUrl, while a
 * direct one needs no request. renderBody() then tells apart failure, a usable address, waiting
 * and no preview. The download is offered in the footer in each of these cases.
 */
import { type ReactNode, useState } from 'react';
import { isConverted, isDirect } from '@/api/files/records';
import { downloadFile } from '@/components/attachments/openAttachment';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { LoadingSpinner } from '@/framework/frame/LoadingSpinner';
import { Failed, NoData } from '@/framework/frame/NoData';
import { PageBase } from '@/framework/PageBase';
import { fileAddress, isWebAddress } from '@/framework/utils/addresses';
import { openUrlInHost, setPageTitle } from '@/framework/utils/host';
import { type FilesPreviewState, filespreview } from '../models/filespreview';
import './FilePreviewPage.css';

/** It stays white until its content is there. */
function Frame({ address, title }: { address: string; title: string }) {
  // The frame is mounted from the start, because it has to be there to load; the spinner stands
  // beside it until onLoad.
  const [hasLoaded, setLoaded] = useState(false);
  return (
    <>
      <iframe className="file-frame" src={address} title={title} onLoad={() => setLoaded(true)} />
      {!hasLoaded && <LoadingSpinner />}
    </>
  );
}

/** A document that the server draws as pages, or a picture. Whatever else it is, it can be downloaded. */
export class FilePreviewPage extends PageBase<FilesPreviewState> {
  static override namespace = filespreview.namespace;
  static ownState = [];
  override headerContent: string = this.props.match!.params.title;
  override showloading = false;
  override scrollable = false;
  private readonly path: string = this.props.match!.params.url;
  /**
   * Reads this.path, so it has to stay below that field: initializers run in order.
   */
  private readonly address = fileAddress(this.path);

  override componentDidMount(): void {
    setPageTitle.call(this, this.headerContent);
    if (isConverted(this.path)) this.load();
  }

  /**
   * An arrow function, as it is also handed over as the retry after a failure.
   */
  private load = (): void => void this.dispatch(filespreview.preview(this.props.match!.params.previewid));

  private download = (): void => openUrlInHost(this.address, () => downloadFile(this.path));

  override renderBody(): ReactNode {
    const { hasFailed, errmsg } = this.loadOf('previewUrl') ?? {};
    // Comes before the test for waiting: a failure without an address would otherwise look like a
    // request still under way.
    if (hasFailed) return <Failed what="预览没有加载出来" why={errmsg} retry={this.load} />;
    const address = isDirect(this.path) ? this.address : this.getState('previewUrl');
    // Only what isWebAddress() accepts becomes the source of the frame; anything else falls
    // through to the download.
    if (address && isWebAddress(address)) return <Frame address={address} title={this.headerContent} />;
    // Undefined means no answer yet. The model turns a missing address into an empty string, which
    // passes this line and ends at the notice below.
    if (isConverted(this.path) && address === undefined) return <LoadingSpinner />;
    return (
      <NoData
        text={
          <>
            文件格式不支持预览，请点击
            <button type="button" className="link" onClick={this.download}>
              下载
            </button>
          </>
        }
      />
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '下载', onTap: this.download }]} />;
  }
}

export const Page = connectPage(FilePreviewPage);
