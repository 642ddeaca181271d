import { type RefObject, useEffect, useRef } from 'react';
import type { AttachProvider } from '@/components/attachments/AttachProvider';
import { takeFiles } from '../../files';
import type { OpenForm } from '../../OpenForm';

interface Uploader {
  getAttachProvider(): AttachProvider;
}

/** For the uploader of a field: the field's value follows the files in it. */
export function useFilesOf<U extends Uploader>(form: OpenForm, code: string): RefObject<U | null> {
  const uploader = useRef<U>(null);
  useEffect(() => {
    const provider = uploader.current!.getAttachProvider();
    return provider.subscribe(() => takeFiles(form, code, provider));
  }, [form, code]);
  return uploader;
}
