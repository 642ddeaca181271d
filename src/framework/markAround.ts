/**
 * For a `ref`: sets the attribute `mark` on the nearest element around that matches. Styles could ask with ":has", but
 * then the browser looks through a whole list whenever a row is added.
 */
export const markAround = (selector: string, mark: string) => (element: Element | null) => {
  const around = element?.closest(selector);
  around?.setAttribute(mark, '');
  return () => around?.removeAttribute(mark);
};
