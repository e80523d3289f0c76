/*
 * Ends the program in rough ways and checks what the next start makes of it: killed during a
 * focus, with a broken settings file, with files it cannot read yet, cut off before the browser
 * has stored everything, or with a page lost during sign-in. Most tests start the program, change
 * something, end it and start it again with the same home. hold and release imitate locked files
 * by putting directories in their place. The waits before each ending matter, since they make sure
 * that what should survive has reached the disk.
 */
import { existsSync, mkdirSync, readdirSync, renameSync, rmdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { type App, freePort, signIn, signOut, startApp, startFocus, timer } from '../support/app';
import { startService } from '../support/service';

test('killed in the middle of a focus, it opens again at once and takes what was sat', async () => {
  const app = await startApp();
  await startFocus(await app.panel(), 25);
  const checkpoint = join(app.folder, 'profiles', 'guest', 'focus-checkpoint.json');
  // Killed before this file exists, the program would have nothing to take up at its next start,
  // and the test would prove nothing.
  await app.until('a checkpoint is written', () => existsSync(checkpoint));
  await app.kill();

  const again = await startApp({ home: app.home });
  expect(again.log()).toContain('the last run did not quit normally (page had opened');
  // The old focus does not go on running: the timer is idle and the checkpoint is used up, so a
  // further start cannot count it again.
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
  // This run is killed, not quit, after the change to 'Ben'. The expected 'Ada' shows that the
  // good copy is the one from the earlier run.
  await callPet(await second.panel(), 'Ben');
  await second.kill();
  // The text breaks off inside a string, so it cannot be parsed as JSON.
  writeFileSync(join(first.folder, 'tovrin-settings.json'), '{"mode":"pan');

  const third = await startApp({ home: first.home });
  const { petName } = await (await third.panel()).evaluate(() => window.api.prefs.get());
  expect(petName).toBe('Ada');
  // The damaged file is renamed and not deleted, and exactly one such file may be there.
  expect(readdirSync(first.folder).filter((name) => name.startsWith('tovrin-settings.json.corrupt-'))).toHaveLength(1);
});

/** Files that cannot be read until they are released. */
function hold(paths: readonly string[]): void {
  for (const path of paths) {
    renameSync(path, `${path}.held`);
    // Reading a directory as a file fails with an error other than 'not found'. A path that was
    // merely empty would look like a new user with nothing stored.
    mkdirSync(path);
  }
}
function release({ pid }: App, paths: readonly string[]): void {
  // In between there is no such file, and who reads that has nothing stored.
  process.kill(pid, 'SIGSTOP');
  // With the process stopped, it cannot look at a path between the two steps. The directory must
  // still be empty, as rmdirSync refuses any other.
  for (const path of paths) {
    rmdirSync(path);
    renameSync(`${path}.held`, path);
  }
  process.kill(pid, 'SIGCONT');
}

test('files that are locked while it opens cost nothing: the page shows them once they can be read', async () => {
  const first = await startApp();
  const before = await first.panel();
  const { urls } = await before.evaluate(
    async (overlayPort) => {
      await window.api.prefs.set({ petName: 'Ada', theme: 'latte', overlayPort });
      await window.api.config.set({ focus: 50 });
      // Counted in seconds: 3600 here and 600 while the files are locked make 4200, the 70 minutes
      // expected at the end.
      await window.api.progression.adjustFocus(3600);
      window.useTovrin?.getState().addTask('Essay');
      return window.api.streamOverlay.setEnabled(true);
    },
    await freePort(),
  );
  await first.quit();

  const ofUser = ['tovrin-progression.json', 'tovrin-tasks.json'].map((file) => join('profiles', 'guest', file));
  const paths = ['tovrin-settings.json', ...ofUser].map((file) => join(first.folder, file));
  // Held between the two runs, so the second one meets the locked files from its first read on.
  hold(paths);
  const app = await startApp({ home: first.home });
  const page = await app.panel();
  // Made while the stored values cannot be read. These changes must be added to the old ones,
  // neither replacing them nor being lost.
  await page.evaluate(async () => {
    await window.api.progression.adjustFocus(600);
    window.useTovrin?.getState().addTask('Tea');
  });
  release(app, paths);
  // The page open until now was filled without the files, so the values are read only after it has
  // opened again.
  await app.until('the page opens anew', () => app.timesReady() === 3);
  await page.waitForFunction(() => window.useTovrin?.getState().hydrated);
  const shown = await page.evaluate(() => {
    const { petName, theme, focusLength, progression, tasks } = window.useTovrin?.getState() ?? {};
    // Sorted, as the order in which the old and the new task are put together does not matter
    // here.
    const titles = tasks?.map(({ title }) => title).sort();
    return { petName, theme, focusLength, minutes: progression?.totalFocusMinutes, titles };
  });
  expect(shown).toEqual({ petName: 'Ada', theme: 'latte', focusLength: 50, minutes: 70, titles: ['Essay', 'Tea'] });
  // Nothing may be left waiting to be written once the files are back.
  expect(await page.evaluate(() => window.api.app.unsaved())).toBe(false);
  // Streaming software has the address from before.
  expect(await page.evaluate(() => window.api.streamOverlay.status())).toMatchObject({ running: true, urls });
});

// Each row gives the words for the title and the names of the files to hold. In the second, the
// settings stay readable and only one file is locked.
test.each([
  ['all that the system’s key store opens', ['account', 'ai-secret', 'settings']],
  ['the session', ['ai-secret']],
])('a start at which %s is still locked costs the user neither session nor settings', async (_, locked) => {
  const service = await startService();
  const env = { TOVRIN_QA_API_BASE: service.address };
  const first = await startApp({ env });
  const before = await first.panel();
  await signIn(before, service.people.ada);
  await before.evaluate(() => {
    const { setPetName, setPreferences, unsync } = window.useTovrin?.getState() ?? {};
    // Sync is switched off before the changes, so that the next start has to find them on this
    // disk and not at the service.
    unsync?.();
    setPetName?.('Miso');
    setPreferences?.({ breakLength: 12 });
  });
  await first.quit();

  const paths = locked.map((name) => join(first.folder, `tovrin-${name}.json`));
  hold(paths);
  const app = await startApp({ home: first.home, env });
  const page = await app.panel();
  // Released only after the page has filled its state, so it has really started without these
  // files.
  await page.waitForFunction(() => window.useTovrin?.getState().hydrated);
  release(app, paths);
  await page.waitForFunction(() => window.useTovrin?.getState().account?.signedIn);
  // What the page calls breakLength is stored as breakDefault in the preferences.
  const { petName, breakDefault } = await page.evaluate(() => window.api.prefs.get());
  expect([petName, breakDefault]).toEqual(['Miso', 12]);
});

test('what the user chose last is there after a power cut, whatever the browser had written', async () => {
  const service = await startService();
  const env = { TOVRIN_QA_API_BASE: service.address };
  const { ada } = service.people;
  /** Goes on where the last run has ended. */
  const again = async ({ home }: App) => {
    const app = await startApp({ home, env });
    const page = await app.panel();
    await page.waitForFunction(() => window.useTovrin?.getState().hydrated);
    return { app, page };
  };
  const chosen = (page: Page) =>
    page.evaluate(() => {
      const { account, blobColor, breakLength, petName, syncOn } = window.useTovrin?.getState() ?? {};
      return { signedIn: account?.signedIn, blobColor, breakLength, petName, syncOn };
    });
  // Waits until the program holds its own copy of a value. Only then may the power be cut, as the
  // browser's storage cannot be relied on after that.
  const copied = (page: Page, name: string, text: string) =>
    page.waitForFunction(([name, text]) => window.api.kept.read().texts[name] === text, [name, text] as const);
  const first = await startApp({ env });
  await signIn(await first.panel(), ada);
  // Ended in order, it has all of this in the browser's storage.
  await first.quit();

  const second = await again(first);
  await second.page.evaluate(() => window.useTovrin?.getState().unsync());
  await copied(second.page, 'tovrin.syncEnabled', '0');
  await second.app.cutOff();

  const third = await again(first);
  // The browser's storage may still hold the state of the first run, with sync on, so the later
  // copy has to win over it.
  expect(await chosen(third.page)).toMatchObject({ signedIn: true, syncOn: false });
  await signOut(third.page);
  await third.page.evaluate(() => {
    const { changeLook, setPetName, setPreferences } = window.useTovrin?.getState() ?? {};
    changeLook?.({ blobColor: 'mint' });
    setPetName?.('Miso');
    setPreferences?.({ breakLength: 12 });
  });
  await copied(third.page, 'tovrin.guestPetName', 'Miso');
  // The pet's name and the break length are kept in different places, so each gets its own wait
  // before the cut.
  const isSaved = async () => (await third.page.evaluate(() => window.api.prefs.get())).breakDefault === 12;
  await third.app.until('the settings are saved', isSaved);
  await third.app.cutOff();

  const fourth = await again(first);
  expect(await chosen(fourth.page)).toMatchObject({
    signedIn: false,
    blobColor: 'mint',
    breakLength: 12,
    petName: 'Miso',
  });
});

test('a page that dies while somebody signs in leaves the next one able to save', async () => {
  const service = await startService();
  const { email, password } = service.people.ada;
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  // Signs in through the bridge and not through the page's state, then reloads at once. This
  // leaves the program switched to the account by a page that never finished its part.
  await page.evaluate(
    async ([address, secret]) => {
      await window.api.account.signIn(address, secret);
      await window.api.dataScope.switch(address, true);
    },
    [email, password] as const,
  );
  await page.reload();
  await page.waitForFunction(() => window.useTovrin?.getState().account?.signedIn);
  const save = () => window.api.tags.saveLibrary([{ id: 'reading', name: 'Reading', color: '#7c83ff' }]);
  // One entry written shows that the new page is accepted as the one that may save for this
  // account.
  expect(await page.evaluate(save)).toMatchObject({ written: 1 });
});

test('asked twice to end, it ends in order, also during a focus', async () => {
  const app = await startApp();
  await startFocus(await app.panel(), 25);
  // Not awaited, so the second request arrives while the first is still under way.
  void app.quit();
  expect(await app.quit()).toBe(0);
  expect(app.guard()).toMatchObject({ cleanExit: true });
});
