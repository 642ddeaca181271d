import { type ReactNode, useEffect, useState } from 'react';
import { visitorService } from '@/api/visitors/services';
import { qrPicture } from '@/forms/widgets/qrPicture';
import type { RouteProps } from '@/framework/routing';
import { toastError } from '@/framework/toastError';
import { digitsPattern } from '@/framework/utils/texts';
import './H5Pages.css';

/** The digits of a request's ID; those that follow are the number of a visitor's picture. */
const idLength = 16;

/** What the code of an address says. An address of digits stands for a visitor, whose code the server knows. */
async function textOf(url: string): Promise<string> {
  if (!digitsPattern.test(url)) return url;
  return visitorService.getVisitorQRCode(url.slice(0, idLength), url.slice(idLength));
}

/** A QR code alone on its page. */
export function Page({ location }: RouteProps): ReactNode {
  const url = new URLSearchParams(location.search).get('url') ?? '';
  const [picture, setPicture] = useState('');
  useEffect(() => {
    document.title = '二维码';
    textOf(url)
      .then(text => setPicture(text && qrPicture(text)))
      .catch(toastError);
  }, [url]);
  return picture && <img className="h5-qrcode" src={picture} alt="二维码" />;
}
