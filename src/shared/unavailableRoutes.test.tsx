/*
 * Checks that a real route placed first wins over the placeholder for the same path, and that
 * placeholders and unmatched paths both count as not available.
 */
import { expect, test } from 'vitest';
import { PageRoute } from '@/framework/PageRoute';
import { isAvailable, unavailableRoutes } from './unavailableRoutes';

test('a feature is there once a route before the others serves its path', () => {
  const routes = [
    <PageRoute key="face" path="/news/face/:id" component={() => null} />,
    unavailableRoutes({ path: '/news' }, ['face', 'scrapDetail']),
  ];
  const paths = ['/news/face/7?isProcess=1', '/news/scrapDetail/7', '/news/elsewhere'];
  expect(paths.map(path => isAvailable(routes, path))).toEqual([true, false, false]);
});
