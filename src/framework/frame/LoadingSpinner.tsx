import { type ReactNode, useContext } from 'react';
import { PageContext } from '../PageContext';
import { NavBar } from './NavBar';

interface LoadingSpinnerProps {
  /** Leaves the user a way back while the page loads. */
  showback?: boolean;
  content?: ReactNode;
  /** Used where no page offers to go back yet. */
  goBack?: () => void;
}

/** Covers a page while it loads. */
export function LoadingSpinner({ showback, content = '加载中...', goBack }: LoadingSpinnerProps) {
  const page = useContext(PageContext);
  return (
    <div className="loading-spin-box">
      {showback && <NavBar className="loading-nav-bar" back onBack={() => (page.goBack ?? goBack)?.()} />}
      <div
        className="loading-spin loading-spin-show-text loading-spin-spinning loading-spin-lg"
        role="status"
      >
        <div className="loading-spin-dot loading-spin-dot-spin">
          <i />
          <i />
          <i />
          <i />
        </div>
        <div className="loading-spin-text">{content}</div>
      </div>
    </div>
  );
}
