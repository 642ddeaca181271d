/*
 * Checks that forms are hidden only where the server's address contains the configured keyword,
 * and that a catalogue with no forms left is dropped.
 */
import { afterEach, expect, test } from 'vitest';
import { filterCatalogueFlows } from './approvalCatalogue';

const globals = globalThis as { server?: object; client?: object };
const { server, client } = globals;
// Both cases overwrite the two globals, so the values found at the start are put back after each.
afterEach(() => void Object.assign(globals, { server, client }));

const flow = (ID: number) => ({ ID, FlowName: `表单${ID}` });
const catalogues = [
  { Catalogue: { ID: 1, CatalogueName: '行政' }, Flows: [flow(11), flow(12)] },
  { Catalogue: { ID: 2, CatalogueName: '财务' }, Flows: [flow(21)] },
  { Catalogue: { ID: 3, CatalogueName: '工程' } },
];

// Catalogue 3 has no `Flows` and drops out in both cases. Hiding 21 empties catalogue 2 as well,
// which leaves `[[12]]`.
test.each([
  ['another server', 'oa.example.com', [[11, 12], [21]]],
  ['the server that hides some', 'park.example.com', [[12]]],
])('at %s, catalogues show with the forms that they have', (_, host, shown) => {
  globals.server = { url: `https://${host}/api/` };
  globals.client = { catalogueHostKeyword: 'park', hiddenCatalogueFlowIDs: [11, 21] };
  const found = filterCatalogueFlows(catalogues).map(({ Flows }) => Flows?.map(({ ID }) => ID));
  expect(found).toEqual(shown);
});
