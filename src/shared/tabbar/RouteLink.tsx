import type { AnchorHTMLAttributes, MouseEvent } from 'react';
import { history } from '@/framework/history';

interface RouteLinkProps extends AnchorHTMLAttributes<HTMLAnchorElement> {
  to: string;
}

export function RouteLink({ to, onClick, ...attributes }: RouteLinkProps) {
  const open = (event: MouseEvent<HTMLAnchorElement>) => {
    onClick?.(event);
    event.preventDefault();
    // The page that is open already must not be there twice on the way back.
    const isOpen = history.createHref(history.location) === history.createHref(to);
    history[isOpen ? 'replace' : 'push'](to);
  };
  return <a {...attributes} href={history.createHref(to)} onClick={open} />;
}
