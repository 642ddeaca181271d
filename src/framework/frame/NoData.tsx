import type { ReactNode } from 'react';
import failedPicture from '../pictures/failed.svg';
import emptyPicture from '../pictures/no-data.svg';
import offlinePicture from '../pictures/offline.svg';
import { toast } from '../toast';

interface NoDataProps {
  text?: ReactNode;
  icon?: ReactNode;
  /** Takes the place of picture and text. */
  complete?: ReactNode;
  className?: string;
}

export function NoData({ text = '暂无数据', icon, complete, className = '' }: NoDataProps) {
  return (
    <div className={`no-data  ${className}`}>
      {complete ?? (
        <div>
          {icon ?? <img src={emptyPicture} alt="" />}
          {text}
        </div>
      )}
    </div>
  );
}

interface FailedProps {
  /** What is missing: "工单没有加载出来". */
  what: ReactNode;
  why?: ReactNode;
  retry: () => void;
}

/** Says that something could not be loaded, and offers to try again. */
export function Failed({ what, why, retry }: FailedProps) {
  const isOffline = !navigator.onLine;
  const tryAgain = () => {
    // It tells of the failure too, and would cover what now loads.
    toast.hide();
    retry();
  };
  return (
    <div className="no-data">
      <img src={isOffline ? offlinePicture : failedPicture} alt="" />
      {isOffline ? '手机没有连上网络' : what}
      <p className="soft">
        {isOffline ? '请检查网络，连上后重新加载' : (why ?? '服务器没有回应，请稍后再试')}
      </p>
      <button type="button" className="adm-button adm-button-default adm-button-block" onClick={tryAgain}>
        重新加载
      </button>
    </div>
  );
}

/** In place of a part of a page that could not be loaded. */
export const Retry = ({ why, onRetry }: { why?: ReactNode; onRetry: () => void }) => (
  <p className="list-footer soft">
    没有加载出来，
    <button type="button" className="link" onClick={onRetry}>
      再试一次
    </button>
    {why && <small>{why}</small>}
  </p>
);
