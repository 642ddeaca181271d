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

/** The development server would load the styles of the whole component kit. As in the build, a page gets those of its parts. */
export const kitStyles = (): Plugin => ({
  name: 'kit-styles',
  apply: 'serve',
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
