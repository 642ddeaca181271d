/*
 * Checks which route wins when switches and fragments are nested in one another, and that a name
 * put into an address comes back unchanged as a parameter.
 */
import { expect, test } from 'vitest';
import { mount } from '../../tests/mount';
import { history } from './history';
import { matchPath, pathPart, Route, Router, RouteSwitch } from './routing';

const place = (path: string, text = path) => <Route path={path} render={() => text} />;
const stockRoutes = () => (
  <>
    {place('/stock')}
    <RouteSwitch>
      {place('/return/:id', 'one return')}
      {place('/return')}
    </RouteSwitch>
  </>
);

// Nested fragments and switches count as one flat list, so the `/stock` from the function beats
// the later one. `/returned` reaches the element without a path, since patterns match whole
// segments.
test.each([
  ['/stock/5', '/stock'],
  ['/return/5', 'one return'],
  ['/return', '/return'],
  ['/returned', 'later'],
  ['/file', '/file'],
])('the first route that serves %s shows, from whichever function it comes', async (path, shown) => {
  history.replace(path);
  const { host } = await mount(
    <Router>
      <RouteSwitch>
        {stockRoutes()}
        {place('/file')}
        {place('/stock', 'too late')}
        <i>later</i>
      </RouteSwitch>
    </Router>,
  );
  expect(host.textContent).toBe(shown);
});

test.each(['暖通/给排水班', '100%', '#3 楼?', 'a b', '..', '%2F'])('a path gives the name %s back', name => {
  // `%2F` travels as `%252F`, so decoding it once gives the name back.
  history.push(`/file/5/${pathPart(name)}/7/${pathPart('图纸')}`);
  const match = matchPath('/file/:id/:name', history.location.pathname);
  expect(match?.params).toEqual({ id: '5', name });
  // The match ends at the name, before `/7`.
  expect(match?.isExact).toBe(false);
});
