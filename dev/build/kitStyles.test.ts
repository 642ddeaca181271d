/*
 * Runs the plugin's transform on a small page and checks which parts of the kit it then imports.
 */
import { expect, test } from 'vitest';
import { kitStyles } from './kitStyles';

test('the development server loads the parts of the kit that a page names, and no others', async () => {
  const transform = kitStyles().transform as (code: string, id: string) => string | undefined;
  const code = transform(
    "import { SearchBar, type InputProps } from 'antd-mobile';\nconst a = 1;",
    '/src/Page.tsx',
  );
  const imported = [...code!.matchAll(/(?<!type \w+ \} from )'(antd-mobile[^']*)'/g)].map(([, id]) => id);
  expect(imported).toEqual([
    'antd-mobile/es/global/index.js',
    'antd-mobile/es/components/search-bar/index.js',
  ]);
  // Loading each file proves that the folder derived from the component's name, such as
  // `search-bar`, really exists.
  for (const id of imported) await import(`../../node_modules/${id}`);
});
