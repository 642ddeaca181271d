import { type AttachService, pictureService } from '@/api/files/services';
import { toast } from '@/framework/toast';
import type { ProviderOptions } from './AttachedFiles';
import { AttachUploader, type AttachUploaderProps } from './AttachUploader';
import type { ShownFile } from './files';
import { PictureGrid } from './PictureGrid';

export interface AttachImagePickerProps extends AttachUploaderProps {
  /** Only the newest picture is on show. */
  single?: boolean;
  /** Receives the pictures on show, whenever they have become others. */
  fileSuccess?: (files: ShownFile[]) => void;
  /** The admitted types; pictures of any kind when it is left out. */
  picAccept?: string;
  /** Admits nothing but new photos. */
  capture?: 'camera';
  /**
   * For pages that follow the uploads: a toast shows while pictures go up, the three callbacks below run when all have
   * ended, and the pictures go up as they are. With a `fileNumLimit` of 1 there is neither toast nor callback.
   */
  counting?: boolean;
  uploadComplete?: (last: ShownFile) => void;
  allUploadComplete?: () => void;
  /** Also runs when a picture is removed. The page saves its attachments here, and pictures still under way when it closes are saved too. */
  quickSave?: () => void;
}

/** The pictures of one category of one record: small ones that open on a tap, and a tile to add more. */
export class AttachImagePicker extends AttachUploader<AttachImagePickerProps> {
  private shownIds = '';
  private stopListening?: () => void;
  private hideToast?: () => void;

  protected override getOptions(): ProviderOptions {
    const { counting, picAccept = 'image/*' } = this.props;
    return { ...super.getOptions(), accept: picAccept, reencode: !counting };
  }

  protected override getAttachService(): AttachService {
    return pictureService;
  }

  private get isCounting(): boolean {
    return !!this.props.counting && !this.props.readonly && this.props.fileNumLimit !== 1;
  }

  private get pictures(): ShownFile[] {
    const { files } = this.getAttachProvider();
    return this.props.single ? files.slice(-1) : [...files];
  }

  override componentDidMount(): void {
    this.stopListening = this.getAttachProvider().subscribe(this.follow);
    super.componentDidMount();
  }

  override componentWillUnmount(): void {
    this.stopListening?.();
    this.hideToast?.();
    const provider = this.getAttachProvider();
    if (this.isCounting && this.props.quickSave && provider.hasUnsent) void this.save();
    super.componentWillUnmount();
  }

  private follow = (): void => {
    const { pictures } = this;
    const ids = pictures.map(({ id }) => id).join();
    if (ids !== this.shownIds) {
      this.shownIds = ids;
      this.props.fileSuccess?.(pictures);
    }
    if (!this.isCounting || this.isInProgress === !!this.hideToast) return;
    this.hideToast?.();
    this.hideToast = this.isInProgress ? toast.loading('图片上传中', 0, null, false) : undefined;
  };

  protected override allEnded(last: ShownFile): void {
    if (!this.isCounting) return;
    this.props.uploadComplete?.(last);
    this.props.allUploadComplete?.();
    this.props.quickSave?.();
  }

  private pick = (files: File[]): void => {
    const { fileNumLimit, counting } = this.props;
    if (this.pictures.length + files.length > fileNumLimit!) {
      toast.fail(counting ? `图片数量超过${fileNumLimit}张限制` : '文件数量超过限制！');
    } else {
      this.getAttachProvider().pick(files);
      if (this.isCounting && this.props.quickSave) this.getAttachProvider().keep();
    }
  };

  private remove = (file: ShownFile): void => {
    this.getAttachProvider().delFile(file);
    if (this.isCounting) this.props.quickSave?.();
  };

  override render() {
    const { single, readonly, multiple, fileNumLimit, capture } = this.props;
    return (
      <PictureGrid
        provider={this.getAttachProvider()}
        className={this.elementClass}
        single={single}
        onRemove={readonly ? undefined : this.remove}
        onPick={readonly ? undefined : this.pick}
        most={fileNumLimit!}
        multiple={multiple && !single && fileNumLimit! > 1}
        capture={capture}
      />
    );
  }
}
