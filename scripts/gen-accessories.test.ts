/*
 * Runs the accessory generator on a temporary copy of the icons and holds its table against the
 * one kept in the sources, so a table left stale there fails here. A second run, on an icon with
 * nothing but a backdrop, must throw and leave the first table in place.
 */
import { cp, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { writeAccessories } from './gen-accessories.mjs';

test('the table is that of the icons; one without a drawing leaves it as it was', async () => {
  vi.spyOn(console, 'log').mockReturnValue();
  const folder = await mkdtemp(join(tmpdir(), 'tovrin-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const [icons, table] = [join(folder, 'icons'), join(folder, 'table.ts')];
  await cp('.iconsrc', icons, { recursive: true });
  const behind = '<svg><path id="M1" d="M0 0h512v512H0z"/>';
  // The whole crown is nested behind a full-size path, so the table matches only if that path is
  // passed over.
  await writeFile(join(icons, 'crown.svg'), `${behind}${await readFile('.iconsrc/crown.svg', 'utf8')}</svg>`);
  writeAccessories(icons, table);
  const written = await readFile(table, 'utf8');
  expect(written).toBe(await readFile('src/shared/pet/premiumAccessories.ts', 'utf8'));

  await writeFile(join(icons, 'sprout.svg'), `${behind}</svg>`);
  expect(() => writeAccessories(icons, table)).toThrow('no foreground path in sprout');
  expect(await readFile(table, 'utf8')).toBe(written);
});
