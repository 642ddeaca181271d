import type { ReactNode } from 'react';
import { imageCacheAccess } from '@/framework/bridge';
import loadingPicture from '@/framework/pictures/photo-loading.svg';
import missingPicture from '@/framework/pictures/photo-missing.svg';
import { WidgetBase } from '@/framework/WidgetBase';
import './CachedImage.css';

type Size = number | string;

interface CachedImageProps {
  src?: string | null;
  width?: Size;
  height?: Size;
  /** Asks the server for a picture of the size given. */
  compress?: boolean;
  radius?: Size;
  className?: string;
  /** Shows the beginning of `isErrText`, a name, where there is no picture. */
  isErr?: boolean;
  isErrText?: string;
  /** What stands where there is no picture, or it can't be loaded. */
  missing?: string;
  children?: ReactNode;
}

interface CachedImageState {
  /** The prop `src` that the rest of this state was made for. */
  source?: string | null;
  /** The shell's copy, which is shown in its place. */
  src?: string;
  errorImage: boolean;
}

/** There is no picture, or only the one that stands for a missing one. */
const isMissing = (src?: string | null) => !src || src.includes('assets/images/error.png');

/** A picture from the server. A shell that keeps pictures gives its own copy of it. */
export class CachedImage extends WidgetBase<CachedImageProps, CachedImageState> {
  static defaultProps = { src: loadingPicture };
  override state: CachedImageState = { errorImage: false };
  private hasCacheAccess = false;
  private asked?: string;

  static getDerivedStateFromProps({ src }: CachedImageProps, { source }: CachedImageState) {
    return src === source ? null : { source: src, src: undefined, errorImage: isMissing(src) };
  }

  override componentDidMount(): void {
    void this.askCache();
  }

  override componentDidUpdate(): void {
    void this.askCache();
  }

  override componentWillUnmount(): void {
    this.asked = undefined;
  }

  private get address(): string {
    const { src, width, height, compress } = this.props;
    if (this.state.src || !compress || !src || src.startsWith('data:')) return this.state.src || src || '';
    return `${src}${src.includes('?') ? '&' : '?'}w=${width ?? height}&h=${height ?? width}`;
  }

  private async askCache(): Promise<void> {
    const { address } = this;
    if (this.hasCacheAccess || this.state.src || !address.startsWith('http') || this.asked === address)
      return;
    this.asked = address;
    const copy = await imageCacheAccess(address).catch(() => undefined);
    // Another picture has been asked for since, or the component has gone.
    if (this.asked !== address) return;
    this.hasCacheAccess = copy !== undefined;
    if (typeof copy === 'string' && copy) this.setState({ src: copy, errorImage: false });
  }

  private handleError = (): void => {
    // A copy that the shell has lost leaves the server's picture.
    if (this.state.src) this.setState({ src: undefined });
    else this.setState({ errorImage: true });
  };

  override render() {
    const {
      width,
      height,
      radius,
      className,
      isErr,
      isErrText,
      missing = missingPicture,
      children,
    } = this.props;
    const { errorImage } = this.state;
    const { address } = this;
    const style = { width, height, borderRadius: radius };
    if (errorImage) {
      return (
        <div className={this.classnames(className, 'images-auto')} style={style}>
          {isErr && isErrText ? (
            <span className="image-auto-error">{isErrText.slice(0, 2)}</span>
          ) : (
            <img className="error-image" src={missing} alt="" />
          )}
          {children}
        </div>
      );
    }
    return (
      <div
        className={this.classnames(className, 'images-auto')}
        style={{ ...style, backgroundImage: `url(${JSON.stringify(address)})` }}
      >
        <img src={address} alt="" style={{ width, height }} onError={this.handleError} />
        {children}
      </div>
    );
  }
}
