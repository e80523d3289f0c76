import { existsSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp, startFocus, timer } from '../support/app';

test('killed in the middle of a focus, it opens again at once and takes what was sat', async () => {
  const app = await startApp();
  await startFocus(await app.panel(), 25);
  const checkpoint = join(app.folder, 'profiles', 'guest', 'focus-checkpoint.json');
  await app.until('a checkpoint is written', () => existsSync(checkpoint));
  await app.kill();

  const again = await startApp({ home: app.home });
  expect(again.log()).toContain('the last run did not quit normally (page had opened');
  expect(await timer(await again.panel())).toMatchObject({ kind: null });
  expect(existsSync(checkpoint)).toBe(false);
});

test('damaged settings are set aside, and their last good copy is in force', async () => {
  const callPet = (page: Page, petName: string) =>
    page.evaluate((name) => window.api.prefs.set({ petName: name }), petName);
  const first = await startApp();
  await callPet(await first.panel(), 'Ada');
  await first.quit();
  const second = await startApp({ home: first.home });
  await callPet(await second.panel(), 'Ben');
  await second.kill();
  writeFileSync(join(first.folder, 'tovrin-settings.json'), '{"mode":"pan');

  const third = await startApp({ home: first.home });
  const { petName } = await (await third.panel()).evaluate(() => window.api.prefs.get());
  expect(petName).toBe('Ada');
  expect(readdirSync(first.folder).filter((name) => name.startsWith('tovrin-settings.json.corrupt-'))).toHaveLength(1);
});

test('asked twice to end, it ends in order, also during a focus', async () => {
  const app = await startApp();
  await startFocus(await app.panel(), 25);
  void app.quit();
  expect(await app.quit()).toBe(0);
  expect(app.guard()).toMatchObject({ cleanExit: true });
});
