import type { ReactNode } from 'react';
import type { RouteProps } from '@/framework/routing';
import './H5Pages.css';

/** One of the installation's own pictures, over the whole page. Its name comes with the address, so it names no other place. */
export function Page({ location }: RouteProps): ReactNode {
  const type = new URLSearchParams(location.search).get('type') ?? '';
  return /^[\w-]+$/.test(type) && <img className="h5-picture" src={`assets/images/qc/${type}.jpg`} alt="" />;
}
