/**
 * Writes the copy of the pet's names that the service works with. Run it by hand after the names have changed. The projects
 * of the service and of the other programs lie beside this one; a copy of the names that they hold must be the same file.
 */
import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { runnerImport } from 'vite';
import { root } from './setup.mjs';

const NAMES_PER_POOL = 30;

const beside = (...path) => join(root, '..', ...path);
const PLACES = {
  pools: join(root, 'src/shared/petNames/pools.ts'),
  copies: [beside('backend/resources/js/lib/petNames.ts'), beside('mobile/src/lib/petNames.ts')],
  output: beside('backend/app/Support/PetNames.php'),
};

async function load(path) {
  try {
    return (await runnerImport(path, { configFile: false, logLevel: 'silent' })).module;
  } catch (error) {
    throw new Error(`Could not load ${path} with Node ${process.version}: ${error.message}`);
  }
}

const isLatin = (name) => /^[\u0020-\u024f\u1e00-\u1eff]*$/.test(name);

/** The fault that keeps the names from being shipped. */
function faultOf({ PET_NAME_POOLS: pools, PET_NAME_ROMAN: roman }) {
  for (const [locale, names] of Object.entries(pools)) {
    if (names.length !== NAMES_PER_POOL) return `${locale} has ${names.length} names, expected ${NAMES_PER_POOL}`;
    if (new Set(names).size !== names.length) return `${locale} has duplicate names`;
    if (names.some((name) => !name || name !== name.trim())) return `${locale} has an empty/untrimmed name`;
  }
  for (const [locale, forms] of Object.entries(roman)) {
    if (!Object.hasOwn(pools, locale)) return `PET_NAME_ROMAN.${locale} has no pool`;
    const named = Object.keys(forms);
    if (named.length !== pools[locale].length || named.some((name, at) => name !== pools[locale][at]))
      return `PET_NAME_ROMAN.${locale} does not map the pool exactly, in pool order`;
    const earlier = new Map();
    for (const [name, form] of Object.entries(forms)) {
      if (!/^[ -~]+$/.test(form)) return `${locale}: "${form}" (${name}) is not ASCII`;
      if (!/^[A-Z]/.test(form)) return `${locale}: "${form}" is not capitalised as a name`;
      const other = earlier.get(form.toLowerCase());
      if (other) return `${locale}: ${name} and ${other} both romanize to "${form}"`;
      earlier.set(form.toLowerCase(), name);
    }
  }
  for (const [locale, names] of Object.entries(pools)) {
    if (!names.every(isLatin) && !Object.hasOwn(roman, locale))
      return `${locale} is non-Latin but has no romanized forms`;
  }
  return null;
}

/** Of the names and not of the file, so that the service can tell whether its copy still holds what was written. */
function digestOf({ PET_NAME_POOLS: pools, PET_NAME_ROMAN: roman, BOT_ONLY_PET_NAME_LOCALES: botOnly }) {
  const lines = [
    ...Object.entries(pools).map(([locale, names]) => ['pool', locale, ...names]),
    ...Object.entries(roman).map(([locale, forms]) => [
      'roman',
      locale,
      ...Object.entries(forms).map(([name, form]) => `${name}=${form}`),
    ]),
    ['botonly', ...botOnly],
  ];
  return createHash('sha256')
    .update(lines.map((line) => line.join('\t')).join('\n'))
    .digest('hex');
}

const quoted = (text) => `'${text.replace(/[\\']/g, '\\$&')}'`;
const listed = (texts) => `[${texts.map(quoted).join(', ')}]`;

function phpOf({ PET_NAME_POOLS: pools, PET_NAME_ROMAN: roman, BOT_ONLY_PET_NAME_LOCALES: botOnly }, digest) {
  return [
    '<?php',
    '',
    'namespace App\\Support;',
    '',
    '/**',
    ' * Generated: do not edit by hand. Written by scripts/gen-petnames-php.mjs of the desktop program from its',
    ' * src/shared/petNames/pools.ts; the copies of that file in the web client and the mobile app were then the same, byte',
    ' * for byte. The digest is that of the names below, so that a change made here is noticed.',
    ' */',
    'final class PetNames',
    '{',
    '    // Languages that no client speaks: only bots are named in them.',
    `    public const BOT_ONLY_LOCALES = ${listed(botOnly)};`,
    '',
    `    // ${NAMES_PER_POOL} names for each language.`,
    '    public const POOLS = [',
    ...Object.entries(pools).map(([locale, names]) => `        ${quoted(locale)} => ${listed(names)},`),
    '    ];',
    '',
    '    /**',
    '     * How names in other scripts are read.',
    '     */',
    '    public const ROMAN = [',
    ...Object.entries(roman).flatMap(([locale, forms]) => [
      `        ${quoted(locale)} => [`,
      ...Object.entries(forms).map(([name, form]) => `            ${quoted(name)} => ${quoted(form)},`),
      '        ],',
    ]),
    '    ];',
    '',
    '    // SHA-256 of the names, their forms and the list of languages above.',
    `    public const DIGEST = '${digest}';`,
    '}',
    '',
  ].join('\n');
}

/** Nothing is written unless all is sound. */
export async function writePetNames({ pools: path, copies, output } = PLACES) {
  const names = await load(path);
  const fault = faultOf(names);
  if (fault) throw new Error(`${basename(path)} is not in a shippable state — ${fault}`);

  const source = readFileSync(path);
  for (const copy of copies) {
    let held;
    try {
      held = readFileSync(copy);
    } catch {
      console.warn(`  ! ${copy} not on disk — skipped (that repo isn't checked out here)`);
      continue;
    }
    if (!held.equals(source))
      throw new Error(`${copy} has drifted from the source. Re-copy it byte-for-byte, then re-run.`);
  }

  const digest = digestOf(names);
  writeFileSync(output, phpOf(names, digest));
  const [pools, roman] = [names.PET_NAME_POOLS, names.PET_NAME_ROMAN].map((map) => Object.keys(map).length);
  console.log(`wrote ${output}`);
  console.log(`  ${pools} pools x ${NAMES_PER_POOL} names, ${roman} romanized (digest ${digest.slice(0, 12)}…)`);
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) await writePetNames();
