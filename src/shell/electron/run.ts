import { join } from 'node:path';
import { app } from 'electron';
import { createBuilt } from '../built';

/** Where the program is installed, seen from the built script in `out/core`. */
export const programFolder = join(import.meta.dirname, '..', '..');

export const built = createBuilt({
  out: join(programFolder, 'out'),
  packaged: app.isPackaged,
  dataFolder: () => app.getPath('userData'),
});

/** The settings that tests and scripts may give; in packaged builds nothing of it counts. */
const asked = app.isPackaged ? {} : process.env;
/** Windows are there, yet nobody sees, clicks or focuses them. */
export const headless = asked.TOVRIN_HEADLESS === '1';
export const debugPort = asked.TOVRIN_DEBUG_PORT;
