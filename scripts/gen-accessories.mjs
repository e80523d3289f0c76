/**
 * Writes the table of what the pet's plus skin wears from the icons in `.iconsrc`. Run it in the project's folder after an
 * icon has changed; nothing else needs it.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

/** Each with its own colour, in the order in which they are offered and unlock. */
const HATS = [
  ['crown', '#f5c518'],
  ['queen-crown', '#f5c518'],
  ['imperial-crown', '#f5c518'],
  ['tiara', '#f5d76e'],
  ['top-hat', '#222838'],
  ['fedora', '#8a5a3a'],
  ['western-hat', '#8a5a3a'],
  ['outback-hat', '#b58a4f'],
  ['pilgrim-hat', '#252a36'],
  ['billed-cap', '#3b82f6'],
  ['winter-hat', '#38bdf8'],
  ['santa-hat', '#ef4444'],
  ['propeller-beanie', '#ef4444'],
  ['jester-hat', '#d946ef'],
  ['chef-toque', '#f3f4f6'],
  ['pointy-hat', '#7c3aed'],
  ['flower-hat', '#ec4899'],
  ['new-shoot', '#22c55e'],
  ['sprout', '#22c55e'],
  ['beret', '#ef4444'],
  ['party-hat', '#38bdf8'],
  ['grad-cap', '#222838'],
  ['star-topper', '#fbbf24'],
];
const GLASSES = [
  ['sunglasses', '#222838'],
  ['prank-glasses', '#222838'],
  ['protection-glasses', '#7dd3fc'],
  ['mustache', '#5b3a1a'],
  ['clown-nose', '#ef4444'],
  ['face-mask', '#bae6fd'],
  ['eye-patch', '#222838'],
];

/** The square that some drawing programs lay behind an icon. */
const BACKGROUND = 'M0 0h512v512H0z';

const HEADER = `/**
 * The accessories of the plus skin. Written by scripts/gen-accessories.mjs from the icons in .iconsrc: change those, not this.
 * They were drawn for this program and are part of it. Each is one path in a box of 512 units, painted as suits it.
 */

export interface AccessoryDef {
  id: string;
  /** Its own colour. */
  fill: string;
  path: string;
}
`;

const quoted = (text) => `'${text.replace(/[\\']/g, '\\$&')}'`;

export function writeAccessories(icons = '.iconsrc', out = 'src/shared/pet/premiumAccessories.ts') {
  const pathOf = (id) => {
    const drawn = readFileSync(join(icons, `${id}.svg`), 'utf8').matchAll(/(?<![\w-])d="([^"]*)"/g);
    const path = [...drawn].map(([, d]) => d.trim().replace(/\s+/g, ' ')).find((d) => d !== BACKGROUND);
    if (!path) throw new Error(`no foreground path in ${id}`);
    return path;
  };
  const list = (name, items) => {
    const rows = items.map(
      ([id, fill]) =>
        `  {\n    id: ${quoted(id)},\n    fill: ${quoted(fill)},\n    path: ${quoted(pathOf(id))},\n  },\n`,
    );
    return `\nexport const ${name}: readonly AccessoryDef[] = [\n${rows.join('')}];\n`;
  };
  const written = HEADER + list('HATS', HATS) + list('GLASSES', GLASSES);
  writeFileSync(out, written);
  console.log(`wrote ${out} with ${HATS.length + GLASSES.length} icons`);
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) writeAccessories();
