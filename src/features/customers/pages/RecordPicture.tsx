import { useEffect, useState } from 'react';
import { pictureService } from '@/api/files/services';
import { CachedImage } from '@/components/CachedImage';
import type { Id } from '@/framework/http/HttpService';
import { resolveImageUrl } from '@/framework/utils/addresses';

interface RecordPictureProps {
  table: string;
  id?: Id;
  /** What tells it from the other pictures of its record. */
  more: { CustomType?: number; FileUsage?: number };
}

/** The picture of a record in a list. The list is there before its pictures are, and some may never come. */
export function RecordPicture({ table, id, more }: RecordPictureProps) {
  const [address, setAddress] = useState<string | null>();
  useEffect(() => {
    let isShown = true;
    const show = (path?: string) => isShown && setAddress(resolveImageUrl(path));
    pictureService.getPictureUrl({ BindTableName: table, BindTableID: id, ...more }).then(show, () => show());
    return () => void (isShown = false);
  }, [table, id]);
  return <CachedImage src={address} width={56} height={56} radius="var(--radius-s)" />;
}
