import type { InputHTMLAttributes } from 'react';
import './attachments.css';

interface FileInputProps extends Pick<InputHTMLAttributes<unknown>, 'accept' | 'multiple' | 'capture'> {
  label: string;
  onPick: (files: File[]) => void;
}

/** Lies invisibly over what is tapped to choose files. */
export function FileInput({ label, onPick, ...more }: FileInputProps) {
  return (
    <input
      {...more}
      type="file"
      className="file-input"
      aria-label={label}
      onChange={({ target }) => {
        const files = [...(target.files ?? [])];
        // So that the same file can be chosen again.
        target.value = '';
        onPick(files);
      }}
    />
  );
}
