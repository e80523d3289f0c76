import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { FakeWindow } from '../../../test/support/shell';
import { startStorage, temporaryFolder } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import { from, windowParts } from '../../../test/support/windows';
import { createPetIcon } from './petIcon';
import { openPlayer } from './player';

beforeEach(() => stopTime());
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('a player page that dies is replaced at once; one that keeps dying, after longer and longer pauses', async () => {
  const parts = windowParts();
  const { opened } = parts.shell;
  const ending = { quitting: false };
  openPlayer({ ...parts, ending });
  const dieAndCount = async (ms: number) => {
    parts.newest().page.die();
    const before = opened.length;
    await pass(Math.max(0, ms - 1));
    expect(opened.length - before).toBe(ms === 0 ? 1 : 0);
    await pass(1);
    return opened.length - before;
  };
  for (const pause of [0, 1000, 2000, 4000]) expect(await dieAndCount(pause)).toBe(1);
  await pass(60_000);
  expect(await dieAndCount(0)).toBe(1);
  expect(opened.filter(({ destroyed }) => !destroyed)).toHaveLength(1);

  ending.quitting = true;
  expect(await dieAndCount(300_000)).toBe(0);
});

/** The program with its window open, on a real folder. `draw` lets the page of the picture load. */
function start(folder = temporaryFolder()) {
  onTestFinished(folder.remove);
  const parts = windowParts();
  const { scope } = startStorage(folder);
  const icons: string[] = [];
  parts.shell.system.setAppIcon = (png) => void icons.push(String(png));
  Object.assign(parts.shell.app, { resources: folder.dataFolder });
  writeFileSync(join(folder.dataFolder, 'icon.png'), 'the program');
  const { generate } = createPetIcon({ ...parts, scope });
  const window = parts.start();
  return {
    ...parts,
    folder,
    scope,
    icons,
    ask: (eyes: string) => generate([{ eyes }], from(window)),
    async draw(picture: string) {
      const page = (parts.shell.opened.at(-1) as FakeWindow).page;
      page.capture = async () => Buffer.from(picture);
      page.finishLoading();
      await pass(500);
    },
    kept: (user: string) => {
      const file = join(folder.dataFolder, 'profiles', user, 'pet-icon.png');
      return existsSync(file) ? readFileSync(file, 'utf8') : null;
    },
  };
}

test('the pet becomes the icon as it looks last; a page that never loads is given up', async () => {
  const { ask, draw, icons, newest, shell, kept, main } = start();
  ask('star');
  // Saved, and changed at once.
  ask('dot');
  ask('oval');
  expect(shell.opened).toHaveLength(2);
  expect(newest().options).toMatchObject({ look: 'hidden', content: { query: { cos: '{"eyes":"star"}' } } });
  await draw('star');
  expect([icons, kept('guest')]).toEqual([['star'], 'star']);
  expect(newest().options).toMatchObject({ content: { query: { cos: '{"eyes":"oval"}' } } });
  await draw('oval');
  expect([icons, kept('guest'), newest().destroyed]).toEqual([['star', 'oval'], 'oval', true]);

  ask('wide');
  await pass(15_000);
  expect(newest().destroyed).toBe(true);
  ask('dot');
  await draw('dot');
  expect([icons, kept('guest')]).toEqual([['star', 'oval', 'dot'], 'dot']);
  main.switchMode('companion');
  expect(icons.at(-1)).toBe('dot');
});

test('an icon that was never drawn is drawn at the next start, once', async () => {
  const { ask, folder } = start();
  ask('star');
  const next = start(folder);
  expect(next.shell.opened).toHaveLength(1);
  next.windows.mainIsReady();
  expect(next.newest().options).toMatchObject({ content: { query: { cos: '{"eyes":"star"}' } } });
  await next.draw('star');
  expect(next.kept('guest')).toBe('star');
  const last = start(folder);
  last.windows.mainIsReady();
  expect(last.shell.opened).toHaveLength(1);
});

test('each user has an icon, and a picture goes to whoever asked for it', async () => {
  const { ask, draw, icons, kept, scope } = start();
  const signIn = (email: string | null) => {
    scope.switchScope(email, email !== null);
    return scope.currentScope();
  };
  const ann = signIn('ann@example.com');
  ask('star');
  const ben = signIn('ben@example.com');
  expect(icons).toEqual(['the program', 'the program']);
  await draw('star');
  expect([icons.length, kept(ann), kept(ben)]).toEqual([2, 'star', null]);
  signIn('ann@example.com');
  expect(icons.at(-1)).toBe('star');
});

test('a guest who signs in takes the icon along, finished or not', async () => {
  const { ask, draw, icons, kept, scope } = start();
  ask('star');
  await draw('star');
  writeFileSync(scope.resolve('tovrin-tasks.json'), '{}');
  ask('dot');
  scope.switchScope('ann@example.com', true);
  expect(icons.at(-1)).toBe('star');
  await draw('dot');
  expect([icons.at(-1), kept(scope.currentScope()), kept('guest')]).toEqual(['dot', 'dot', 'star']);
});
