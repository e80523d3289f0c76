/*
 * Runs the generator of the PHP names against small pools written into a temporary folder, and
 * once against the real pools. Each test writes a pools file, lets the generator load it from
 * there, and then looks at the PHP file, the error or the printed lines. The folder, its paths and
 * the captured output are shared variables that are renewed before each test.
 */
import { createHash } from 'node:crypto';
import { cp, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { writePetNames } from './gen-petnames-php.mjs';
import { root } from './setup.mjs';

let folder: string;
let places: { pools: string; copies: string[]; output: string };
let said: string[];

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'tovrin-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const at = (name: string) => join(folder, name);
  places = { pools: at('pools.ts'), copies: [at('web.ts'), at('mobile.ts')], output: at('PetNames.php') };
  said = [];
  // Both ways of printing fill one list, so a test can also check the order of warnings and
  // messages.
  for (const way of ['log', 'warn'] as const) vi.spyOn(console, way).mockImplementation((line) => void said.push(line));
});

const english = Array.from({ length: 30 }, (_, n) => `Pip${n}`);
const ukrainian = Array.from({ length: 30 }, (_, n) => `Пампушка${n}`);
/**
 * Kept as pairs in pool order, because the generator compares the keys of the forms with the pool
 * position by position.
 */
const read = ukrainian.map((name, n): [string, string] => [name, `Pampushka${n}`]);

/**
 * The text in `more` goes in front of the exports: it changes the bytes of the file but not its
 * names.
 */
const write = (pools: object, roman: object = {}, more = '') =>
  writeFile(
    places.pools,
    `${more}export const PET_NAME_POOLS = ${JSON.stringify(pools)};
     export const PET_NAME_ROMAN = ${JSON.stringify(roman)};
     export const BOT_ONLY_PET_NAME_LOCALES = ['uk'];`,
  );

test('the service gets the names with a digest that it can work out itself; a copy that differs stops it', async () => {
  await write({ en: ["O'\\Pip", ...english.slice(1)], uk: ukrainian }, { uk: Object.fromEntries(read) });
  // Only the first copy is made. The second stays absent, which has to give a warning and not an
  // error.
  await cp(places.pools, places.copies[0] as string);
  await writePetNames(places);
  const php = await readFile(places.output, 'utf8');
  // Worked out here without the generator's help: tabs join the fields of a line, newlines join
  // the lines, and pools come before forms and bot languages.
  const digest = createHash('sha256')
    .update(
      [
        ['pool', 'en', "O'\\Pip", ...english.slice(1)],
        ['pool', 'uk', ...ukrainian],
        ['roman', 'uk', ...read.map((pair) => pair.join('='))],
        ['botonly', 'uk'],
      ]
        .map((line) => line.join('\t'))
        .join('\n'),
    )
    .digest('hex');
  for (const line of [
    "    public const BOT_ONLY_LOCALES = ['uk'];",
    `        'en' => ['O\\'\\\\Pip', 'Pip1', `,
    "        'uk' => [\n            'Пампушка0' => 'Pampushka0',",
    `    public const DIGEST = '${digest}';\n}\n`,
  ])
    expect(php).toContain(line);
  expect(said).toEqual([
    `  ! ${places.copies[1]} not on disk — skipped (that repo isn't checked out here)`,
    `wrote ${places.output}`,
    `  2 pools x 30 names, 1 romanized (digest ${digest.slice(0, 12)}…)`,
  ]);

  // The copy still holds the earlier file, so the run must stop before it writes, and the PHP
  // stays as it was.
  await write({ en: english }, {}, '// Newer.\n');
  await expect(writePetNames(places)).rejects.toThrow(`${places.copies[0]} has drifted from the source.`);
  expect(await readFile(places.output, 'utf8')).toBe(php);
});

test('the names as they stand can be given to the service', async () => {
  await cp(join(root, 'src/shared/petNames/pools.ts'), places.pools);
  await writePetNames(places);
  // These counts are those of the real pools: adding a language, or forms for one, means changing
  // them here.
  expect(said.at(-1)).toMatch(/^ {2}29 pools x 30 names, 9 romanized /);
});

/**
 * Replaces one form and keeps its name and place, so that the check of the order passes and the
 * rule about the form is reached.
 */
const romanWith = (at: number, form: string) => ({
  uk: Object.fromEntries(read.with(at, [ukrainian[at] ?? '', form])),
});

// The generator reports the first fault it meets, so each case must pass the earlier rules. In the
// last, PAMPUSHKA1 at place 2 meets Pampushka1 at place 1, since forms are compared in lower case.
test.each([
  [{ en: english.slice(1) }, {}, 'en has 29 names, expected 30'],
  [{ en: english.with(3, 'Pip4') }, {}, 'en has duplicate names'],
  [{ en: english.with(3, 'Pip ') }, {}, 'en has an empty/untrimmed name'],
  [{ en: english }, { uk: {} }, 'PET_NAME_ROMAN.uk has no pool'],
  [{ uk: ukrainian }, {}, 'uk is non-Latin but has no romanized forms'],
  [{ uk: ukrainian }, { uk: {} }, 'PET_NAME_ROMAN.uk does not map the pool exactly, in pool order'],
  [{ uk: ukrainian }, romanWith(0, 'Pampúshka'), 'uk: "Pampúshka" (Пампушка0) is not ASCII'],
  [{ uk: ukrainian }, romanWith(0, 'pampushka'), 'uk: "pampushka" is not capitalised as a name'],
  [{ uk: ukrainian }, romanWith(2, 'PAMPUSHKA1'), 'uk: Пампушка2 and Пампушка1 both romanize to "PAMPUSHKA1"'],
])('nothing is written while a rule is broken: %#', async (pools, roman, fault) => {
  await write(pools, roman);
  await expect(writePetNames(places)).rejects.toThrow(`pools.ts is not in a shippable state — ${fault}`);
  expect(await readdir(folder)).toEqual(['pools.ts']);
});

test('names that cannot be loaded are told with where and by what', async () => {
  await writeFile(places.pools, 'export const = 3;');
  await expect(writePetNames(places)).rejects.toThrow(`Could not load ${places.pools} with Node ${process.version}: `);
});
