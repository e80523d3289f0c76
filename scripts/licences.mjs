import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './setup.mjs';

/** The build writes this file beside each part: the libraries in it, with their licences. */
export const licencesOf = (part) => `${part}.licences.json`;

const read = (...path) => readFileSync(join(root, 'node_modules', ...path), 'utf8');

/** Styles, and what the build itself adds, are no modules: it does not tell whose they are. */
function licenceOf(library, file) {
  const { name, version, license } = JSON.parse(read(library, 'package.json'));
  const [own] = read(library, file).split('# Licenses of bundled dependencies');
  return { name, version, identifier: license, text: own.trim() };
}

/** Works of others inside a library, under the same licence. Their notices stand only in its code, which the build strips. */
const within = {
  'lottie-web': () =>
    read('lottie-web/player/js/3rd_party/transformation-matrix.js').match(/Transformation.+?required\./s),
  'pusher-js': () => read('pusher-js/dist/web/pusher.js').match(/Copyright \(C\).+/),
};

/**
 * Joins what stands beside these parts to the text that their libraries demand to go with every copy.
 *
 * @param {string[]} parts
 */
export function joinLicences(parts) {
  const works = [licenceOf('tailwindcss', 'LICENSE'), licenceOf('vite', 'LICENSE.md')];
  for (const file of parts.map(licencesOf)) {
    works.push(...JSON.parse(readFileSync(file, 'utf8')));
    rmSync(file);
  }
  const texts = works.map(({ name, version, identifier = '', text = '' }) =>
    [`${name} ${version}\n${identifier}\n\n${text}`.trim(), ...(within[name]?.() ?? [])].join('\n\nIt contains:\n'),
  );
  const line = `\n\n${'-'.repeat(72)}\n\n`;
  return `${['Tovrin contains the following works.', ...[...new Set(texts)].sort()].join(line)}\n`;
}
