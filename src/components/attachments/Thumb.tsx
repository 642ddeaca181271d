import photo from '@tabler/icons/outline/photo.svg?raw';
import { useEffect, useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import type { ShownFile } from './files';
import { makeThumb } from './makeThumb';

/** A file as a small picture; a sign takes its place when the phone can't show it. */
export function Thumb({ file }: { file: ShownFile }) {
  const [url, setUrl] = useState(file.url ?? file.thumb);
  const fail = () => setUrl(undefined);
  useEffect(() => {
    if (url || !file.file) return;
    makeThumb(file.file).then(made => {
      file.thumb = made;
      setUrl(made);
    }, fail);
  }, [file]);
  return url ? (
    <img src={url} alt={file.name} loading="lazy" decoding="async" onError={fail} />
  ) : (
    <Icon svg={photo} />
  );
}
