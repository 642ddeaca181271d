import type { Plugin } from 'vite';

const kit = /import \{([^}]*)\} from 'antd-mobile';/g;

const folderOf = (component: string) => component.replace(/(?<=[a-z])(?=[A-Z])/g, '-').toLowerCase();

function importPart(part: string): string {
  if (part.startsWith('type ')) return `import { ${part} } from 'antd-mobile';`;
  const [name, alias = name] = part.split(' as ');
  const isComponent = /^[A-Z]/.test(name);
  const folder = isComponent ? folderOf(name) : 'config-provider';
  return `import ${isComponent ? alias : `{ ${part} }`} from 'antd-mobile/es/components/${folder}/index.js';`;
}

/** Gives a page the parts of the component kit that it names, and their styles. Its index would bring them all, or tie them together. */
export const kitStyles = (): Plugin => ({
  name: 'kit-styles',
  enforce: 'pre',
  config: () => ({
    optimizeDeps: { include: ['antd-mobile/es/components/*/index.js', 'antd-mobile/es/global/index.js'] },
  }),
  transform(code, id) {
    if (!/\.tsx?$/.test(id.split('?')[0]) || !kit.test(code)) return;
    kit.lastIndex = 0;
    return code.replace(kit, (_, names: string) => {
      const parts = names
        .split(',')
        .map(name => name.trim())
        .filter(Boolean);
      return ["import 'antd-mobile/es/global/index.js';", ...parts.map(importPart)].join(' ');
    });
  },
});
