import type { BuildFacts, MenuItem, Shell } from '../../shell/contract';
import type { Language } from '../language';
import { attempt } from '../storage/files';

/**
 * Puts the menu of an installed program into force, in the language of now. It has none of the items with which
 * developers reload and inspect pages; a developer keeps the system's own menu.
 */
export function installApplicationMenu({ build, menu }: Pick<Shell, 'build' | 'menu'>, mt: Language['mt']): void {
  if (build.packaged) attempt(() => menu.set(applicationMenu(build.platform, mt)));
}

function applicationMenu(platform: BuildFacts['platform'], mt: Language['mt']): MenuItem[] {
  const mac = platform === 'darwin';
  const roles = (...names: string[]): MenuItem[] => names.map((role) => ({ role }));
  const view = roles('resetZoom', 'zoomIn', 'zoomOut', ...(mac ? [] : ['separator', 'togglefullscreen']));
  return [
    ...(mac ? roles('appMenu') : []),
    ...roles('fileMenu', 'editMenu'),
    { label: mt('menu.view'), items: view },
    ...roles('windowMenu'),
  ];
}
