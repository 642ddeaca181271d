import type { AttachProvider } from './AttachProvider';

/** Says that the record's files could not be listed, and offers to try again. */
export function LoadFailed({ provider }: { provider: AttachProvider }) {
  if (!provider.isLoadFailed) return null;
  return (
    <p className="soft attach-failed">
      附件没有加载出来
      <button type="button" className="link" onClick={() => provider.loadAttach().catch(() => {})}>
        重新加载
      </button>
    </p>
  );
}
