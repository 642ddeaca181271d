import { type RefObject, useCallback, useEffect, useRef } from 'react';
import type { AttachProvider } from '@/components/attachments/AttachProvider';
import { ownsFile, takeFiles } from '../../files';
import type { OpenForm } from '../../OpenForm';

interface Uploader {
  getAttachProvider(): AttachProvider;
}

interface FilesOf<U> {
  uploader: RefObject<U | null>;
  owns: (id: number) => boolean;
}

/** Connects a field with its uploader: the field's value follows the files, and `owns` tells which are its own. */
export function useFilesOf<U extends Uploader>(form: OpenForm, code: string): FilesOf<U> {
  const uploader = useRef<U>(null);
  const owns = useCallback((id: number) => ownsFile(form, code, id), [form, code]);
  useEffect(() => {
    const provider = uploader.current!.getAttachProvider();
    return provider.subscribe(() => takeFiles(form, code, provider));
  }, [form, code]);
  return { uploader, owns };
}
