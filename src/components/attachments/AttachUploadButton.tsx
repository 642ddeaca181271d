/*
 * Draws a button with an invisible file input over it, and hands the chosen files to the provider
 * found through the page context, which starts uploading those it accepts at once.
 */
import upload from '@tabler/icons/outline/upload.svg?raw';
import { type ReactNode, useContext } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { PageContext } from '@/framework/PageContext';
import { FileInput } from './FileInput';
import './attachments.css';

interface AttachUploadButtonProps {
  /**
   * A string also labels the file input, even when `children` are drawn in its place.
   */
  content?: ReactNode;
  multiple?: boolean;
  className?: string;
  children?: ReactNode;
}

/** Chooses files for the `AttachUploader` around it. */
export function AttachUploadButton({
  content = '上传文件',
  multiple = true,
  className = '',
  children,
}: AttachUploadButtonProps) {
  const page = useContext(PageContext);
  if (page.isAttachReadonly) return null;
  // The enclosing `AttachUploader` puts this getter into the context; without one the call throws.
  const provider = page.getAttachProvider!();
  return (
    <div className={`upload ${className}`}>
      {children ?? (
        <>
          <Icon name="shangchuan" svg={upload} className="size-18" />
          {content}
        </>
      )}
      <FileInput
        label={typeof content === 'string' ? content : '上传文件'}
        accept={provider.options.accept}
        multiple={multiple && provider.options.multiple}
        onPick={provider.pick}
      />
    </div>
  );
}
