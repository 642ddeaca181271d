/** A value of the page's whole address, as it stands there: hosts write it before the route or behind. */
export function getQueryString(name: string): string {
  const found = new RegExp(`[?&]${name}=([^&#]+)`, 'i').exec(window.location.href);
  return found?.[1] ?? '';
}
