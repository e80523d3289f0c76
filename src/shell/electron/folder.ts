import { join } from 'node:path';

/** Where the program is installed, seen from the built script in `out/core`. */
export const programFolder = join(import.meta.dirname, '..', '..');
