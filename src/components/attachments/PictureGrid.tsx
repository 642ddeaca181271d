/*
 * Lays out a provider's files as thumbnails. A tap sends a failed file up again, and opens the
 * viewer on any other. Adding and removing are left to the callbacks, and a control whose callback
 * is absent isn't drawn. The viewer's state holds the object URLs made on opening, which closing
 * revokes.
 */
import cameraPlus from '@tabler/icons/outline/camera-plus.svg?raw';
import refresh from '@tabler/icons/outline/refresh.svg?raw';
import cross from '@tabler/icons/outline/x.svg?raw';
import { useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { ImageViewer } from '../ImageViewer';
import type { AttachProvider } from './AttachProvider';
import { FileInput } from './FileInput';
import type { ShownFile } from './files';
import { LoadFailed } from './LoadFailed';
import { Thumb } from './Thumb';
import { useFiles } from './useFiles';
import './attachments.css';

interface PictureGridProps {
  provider: AttachProvider;
  className: string;
  /** Shows only the newest picture. */
  single?: boolean;
  /**
   * Compared with the pictures on show, after `single` has cut them down: with 3, the add tile
   * goes at the third picture. A larger pick isn't trimmed here.
   */
  most: number;
  multiple?: boolean;
  capture?: 'camera';
  onPick?: (files: File[]) => void;
  onRemove?: (file: ShownFile) => void;
}

export function PictureGrid({
  provider,
  className,
  single,
  most,
  onPick,
  onRemove,
  multiple,
  capture,
}: PictureGridProps) {
  // Newly picked files are pushed to the end, so -1 keeps the newest. The index given to `open`
  // counts within this shortened list.
  const files = useFiles(provider).slice(single ? -1 : 0);
  const [viewer, setViewer] = useState<{ images: string[]; start?: number }>({ images: [] });

  // A picked file is shown from the device through an object URL. A file with neither source still
  // takes a place, as an empty string, so that `start` points at the right picture.
  const open = (start: number) =>
    setViewer({
      start,
      images: files.map(({ file, url = '' }) => (file ? URL.createObjectURL(file) : url)),
    });
  const close = () => {
    // Server addresses are in this list too; revoking those does nothing.
    for (const image of viewer.images) URL.revokeObjectURL(image);
    setViewer({ images: viewer.images });
  };

  return (
    <div className={`photos ${className}`}>
      <LoadFailed provider={provider} />
      {files.map((file, index) => (
        <div key={file.id} className={file.isError ? 'photo error' : 'photo'}>
          <button
            type="button"
            aria-label={file.isError || file.percentage !== undefined ? undefined : `查看 ${file.name}`}
            onClick={() => (file.isError ? provider.retry(file) : open(index))}
          >
            <Thumb file={file} />
            {file.isError && (
              <span className="photo-state">
                <Icon svg={refresh} />
                重试
              </span>
            )}
            {file.percentage !== undefined && <span className="photo-state">{file.percentage}%</span>}
          </button>
          {onRemove && (
            <button
              type="button"
              className="attach-remove"
              aria-label={`删除 ${file.name}`}
              onClick={() => onRemove(file)}
            >
              <Icon svg={cross} />
            </button>
          )}
        </div>
      ))}
      {onPick && files.length < most && (
        <div className="photo-add">
          <Icon svg={cameraPlus} />
          <FileInput
            label="添加图片"
            accept={provider.options.accept}
            multiple={multiple}
            capture={capture && 'environment'}
            onPick={onPick}
          />
        </div>
      )}
      <ImageViewer images={viewer.images} start={viewer.start} onClose={close} />
    </div>
  );
}
