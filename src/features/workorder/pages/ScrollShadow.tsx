import { useEffect, useRef } from 'react';
import './ScrollShadow.css';

/** Parts the bar from what has scrolled beneath it, in the theme where both are white. */
export function ScrollShadow() {
  const ref = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const shadow = ref.current!;
    const body = shadow.nextElementSibling!;
    const cast = () => shadow.style.setProperty('--darkness', String(Math.min(body.scrollTop * 0.001, 0.1)));
    body.addEventListener('scroll', cast, { passive: true });
    return () => body.removeEventListener('scroll', cast);
  }, []);
  return <div ref={ref} className="scroll-shadow" />;
}
