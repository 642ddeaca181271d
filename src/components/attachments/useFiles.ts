import { useSyncExternalStore } from 'react';
import type { AttachProvider } from './AttachProvider';
import type { ShownFile } from './files';

/** The files on show, as they change. */
export function useFiles(provider: AttachProvider): readonly ShownFile[] {
  useSyncExternalStore(provider.subscribe, () => provider.version);
  return provider.files;
}
