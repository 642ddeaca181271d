import { useEffect, useState } from 'react';
import { FileInput } from '@/components/attachments/FileInput';
import { CachedImage } from '@/components/CachedImage';
import person from '@/framework/pictures/person.svg';
import { resolveImageUrl } from '@/framework/utils/addresses';
import '@/components/rows.css';

interface AvatarProps {
  size: number;
  /** The picture that the server has. */
  path?: string;
  /** The one that the user has just chosen. */
  picture?: File;
  /** Lets the user choose another. */
  onPick?: (files: File[]) => void;
}

/** A head picture, or the drawing that stands for one. */
export function Avatar({ size, path, picture, onPick }: AvatarProps) {
  const [preview, setPreview] = useState<string>();
  useEffect(() => {
    if (!picture) return undefined;
    const address = URL.createObjectURL(picture);
    setPreview(address);
    return () => URL.revokeObjectURL(address);
  }, [picture]);
  return (
    <CachedImage
      src={preview ?? resolveImageUrl(path)}
      missing={person}
      width={size}
      height={size}
      radius="50%"
    >
      {onPick && <FileInput label="更换头像" accept="image/jpeg,image/jpg,image/png" onPick={onPick} />}
    </CachedImage>
  );
}
