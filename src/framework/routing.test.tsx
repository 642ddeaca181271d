import { expect, test } from 'vitest';
import { mount } from '../../tests/mount';
import { history } from './history';
import { Route, Router, RouteSwitch } from './routing';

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
