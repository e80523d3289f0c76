import type { Catalog } from './translate';

/** What scripts need of this folder and for its texts, read by them in one go. */
export { withoutBreaks } from '../shared/letters';
export { coreTexts } from './coreTexts';
export { catalog as english } from './en/index';
export { isInFrame } from './frame';
export { catalogFaults, fillGaps, missingTexts } from './gaps';
export { keepsakeFaults } from './keepsakeLines';

const modules = import.meta.glob<Record<string, Catalog>>(['./en/*.ts', '!./en/index.ts'], { eager: true });

/** The English texts of each file. */
export const files: Readonly<Record<string, Catalog>> = Object.fromEntries(
  Object.entries(modules).map(([path, areas]) => [path.slice(5, -3), Object.assign({}, ...Object.values(areas))]),
);
