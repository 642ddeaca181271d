import { Component, type ReactNode } from 'react';
import { NoData } from './frame/NoData';
import failedPicture from './pictures/failed.svg';

interface PageBoundaryProps {
  /** Leaves the page, where something lies under it. */
  goBack?: () => void;
  children: ReactNode;
}

/** A page that can't be drawn must not take the others with it, nor what was typed in them. */
export class PageBoundary extends Component<PageBoundaryProps, { isBroken: boolean }> {
  static getDerivedStateFromError = () => ({ isBroken: true });
  override state = { isBroken: false };

  override render() {
    const { goBack, children } = this.props;
    if (!this.state.isBroken) return children;
    const text = (
      <>
        页面出错了
        <button
          type="button"
          className="adm-button adm-button-default adm-button-block"
          onClick={() => (goBack ? goBack() : location.reload())}
        >
          {goBack ? '返回' : '重新加载'}
        </button>
      </>
    );
    return <NoData icon={<img src={failedPicture} alt="" />} text={text} />;
  }
}
