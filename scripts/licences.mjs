import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './setup.mjs';

/** The build writes this file beside each part: the libraries in it, with their licences. */
export const licencesOf = (part) => `${part}.licences.json`;

/** Styles are no modules, so the build does not tell whose they are. */
function stylesLicence() {
  const folder = join(root, 'node_modules', 'tailwindcss');
  const { name, version, license } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
  return { name, version, identifier: license, text: readFileSync(join(folder, 'LICENSE'), 'utf8').trim() };
}

/**
 * Joins what stands beside these parts to the text that their libraries demand to go with every copy.
 *
 * @param {string[]} parts
 */
export function joinLicences(parts) {
  const works = [stylesLicence()];
  for (const file of parts.map(licencesOf)) {
    works.push(...JSON.parse(readFileSync(file, 'utf8')));
    rmSync(file);
  }
  const texts = works.map(({ name, version, identifier = '', text = '' }) =>
    `${name} ${version}\n${identifier}\n\n${text}`.trim(),
  );
  const line = `\n\n${'-'.repeat(72)}\n\n`;
  return `${['Tovrin contains the following works.', ...[...new Set(texts)].sort()].join(line)}\n`;
}
