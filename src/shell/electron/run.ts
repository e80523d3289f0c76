import { join } from 'node:path';
import { app } from 'electron';

/** Where the program is installed, seen from the built script in `out/core`. */
export const programFolder = join(import.meta.dirname, '..', '..');

/** What tests and scripts may ask for; in packaged builds nothing of it counts. */
const asked = app.isPackaged ? {} : process.env;
/** Windows are there, yet nobody sees, clicks or focuses them. */
export const headless = asked.TOVRIN_HEADLESS === '1';
export const debugPort = asked.TOVRIN_DEBUG_PORT;
