import type { Rolldown } from 'vite';

type Modules = Pick<Rolldown.PluginContext, 'getModuleInfo'>;

/** The feature whose page or routes a file holds. */
const featureOf = (id: string) => /\/features\/([^/]+)\/(pages\/|\w*routes\.)/i.exec(id)?.[1];

/** A module and all that import it, directly or not. */
function usesOf(id: string, modules: Modules) {
  const ids = new Set([id]);
  for (const use of ids) for (const importer of modules.getModuleInfo(use)!.importers) ids.add(importer);
  return [...ids].map(use => modules.getModuleInfo(use)!);
}

/**
 * Names the file that a module goes into, by who needs it: the home page, which also gets what the start page loads by
 * itself, the pages of one feature, or those of several. So files never need each other in a circle, and a page opens
 * with a handful of them. What is left are heavy parts, each in a file of its own.
 */
export function fileOf(id: string, modules: Modules): string | null {
  const isInStart = (importer: string) => usesOf(importer, modules).some(({ isEntry }) => isEntry);
  const loaded = usesOf(id, modules).filter(({ dynamicImporters }) => dynamicImporters.length);
  const users = new Set(
    loaded.map(use => featureOf(use.id) ?? (use.dynamicImporters.some(isInStart) ? 'home' : use.id)),
  );
  if (users.has('home')) return 'home';
  if (users.size > 1) return 'shared';
  const [user] = users;
  return user?.includes('/') ? null : user;
}
