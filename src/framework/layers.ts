const isLeaving = (element: Element) => element.matches('[data-leaving]');

function keepLast(elements: Element[]): void {
  const last = elements.filter(element => !isLeaving(element)).pop();
  for (const element of elements) element.toggleAttribute('inert', element !== last);
}

/**
 * Pages lie upon each other, and popups on their page. Only what lies on top can be tapped, and reached by keyboard
 * and screen reader. To be called whenever something comes or goes.
 */
export function settleLayers(): void {
  const root = document.getElementById('root')!;
  const top = root.lastElementChild;
  keepLast([...root.children]);
  if (top?.matches('.container-pages')) keepLast([...top.children]);
  root.toggleAttribute('inert', !!document.querySelector('body > .popup:not([data-leaving])'));
}
