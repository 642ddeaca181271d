import { type ReactNode, useEffect, useState } from 'react';
import { visitorService } from '@/api/visitors/services';
import { qrPicture } from '@/forms/widgets/qrPicture';
import { Failed } from '@/framework/frame/NoData';
import type { RouteProps } from '@/framework/routing';
import { failureText } from '@/framework/toastError';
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
  const [attempt, setAttempt] = useState(0);
  const [{ picture, why }, setFound] = useState<{ picture?: string; why?: string }>({});
  useEffect(() => {
    document.title = '二维码';
    let isOpen = true;
    const show = (found: { picture?: string; why?: string }) => isOpen && setFound(found);
    // The code of the last visitor must not stand for this one.
    show({});
    textOf(url)
      .then(text => show(text ? { picture: qrPicture(text) } : { why: '没有找到对应的访客' }))
      .catch(failure => show({ why: failureText(failure) }));
    return () => {
      isOpen = false;
    };
  }, [url, attempt]);
  if (why) return <Failed what="二维码没有加载出来" why={why} retry={() => setAttempt(attempt + 1)} />;
  return picture && <img className="h5-qrcode" src={picture} alt="二维码" />;
}
