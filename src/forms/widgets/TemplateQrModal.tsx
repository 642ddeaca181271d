/*
 * Shows a template's address as a QR code, with ways to save the picture, copy the address or
 * close. Address and heading are looked up by name among the form's controls, and one generated
 * picture serves both the image and the download.
 */
import { useMemo } from 'react';
import type { FormControl } from '@/api/flowstate/records';
import { copyText } from '@/components/device';
import { Popup } from '@/components/Popup';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { qrPicture } from './qrPicture';
import './sheets.css';

interface SheetProps {
  /** The controls of the form. */
  data: readonly FormControl[];
  close: () => void;
}

/** The address of a maintenance template, to be scanned, kept or sent on. */
export const TemplateQrModal = ({ show, ...sheet }: SheetProps & { show: boolean }) => (
  <Popup name="模板地址" visible={show} onClose={sheet.close}>
    <Sheet {...sheet} />
  </Popup>
);

function Sheet({ data, close }: SheetProps) {
  // The first control of that name counts. A missing control or a null value gives an empty
  // string, so a form without 维保模板 saves its picture as 二维码.png.
  const valueOf = (name: string) => String(data.find(({ ControlName }) => ControlName === name)?.Value ?? '');
  const address = valueOf('模板地址');
  const heading = valueOf('维保模板');
  // Keeps the code from being encoded and painted again on renders that leave the address
  // unchanged.
  const picture = useMemo(() => qrPicture(address), [address]);
  const copy = () => copyText(address).then(() => toast.success('复制成功'), toastError);
  return (
    <div className="template-qr">
      <h2>{heading}</h2>
      <img src={picture} alt="二维码" width={150} height={150} />
      <p className="soft">{address}</p>
      <a
        className="adm-button adm-button-primary adm-button-block"
        href={picture}
        download={`${heading || '二维码'}.png`}
      >
        保存二维码
      </a>
      <button type="button" className="adm-button adm-button-primary adm-button-block" onClick={copy}>
        复制链接
      </button>
      <button type="button" className="adm-button adm-button-block" onClick={close}>
        关闭
      </button>
    </div>
  );
}
