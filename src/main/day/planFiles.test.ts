import { mkdirSync, readdirSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { fakeShell } from '../../../test/support/shell';
import { temporaryFolder } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import type { Sender } from '../../shell/contract';
import { createLanguage } from '../language';
import { createPlanFiles, readPlanPath, writePlanPath } from './planFiles';

const from = {} as Sender;
let folder: string;

beforeEach(() => {
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  folder = dataFolder;
});

function start(tz = 'America/Los_Angeles') {
  const shell = fakeShell();
  const settings = { getSettings: () => ({ prefs: {} }) as never, readTz: () => tz };
  const { mt } = createLanguage({ settings, locale: () => 'en' });
  const files = createPlanFiles({ ...shell, window: () => undefined, mt, settings });
  return { files, ...shell };
}

test('the user chooses the file, or none', async () => {
  stopTime('2025-03-08T07:30:00Z');
  const { files, desk, dialogs } = start();
  const answer = async <T>(asked: T, path?: string) => {
    const [dialog] = desk.view().files;
    desk.act({ do: 'file', id: dialog?.id ?? 0, path });
    return { dialog, result: await asked };
  };
  const path = join(folder, 'plan.json');
  const saved = await answer(files.save(['{"v":1}'], from), path);
  expect(saved.dialog).toMatchObject({
    title: 'Save your plan file',
    button: 'Save',
    path: 'tovrin-plan-2025-03-07.json',
    filters: [{ name: 'Tovrin plan (JSON)', extensions: ['json'] }],
  });
  expect(saved.result).toEqual({ kind: 'saved', path, name: 'plan.json' });
  const opened = await answer(files.open([], from), path);
  expect(opened.dialog).toMatchObject({ title: 'Choose your plan file', button: 'Open' });
  expect(opened.result).toEqual({ kind: 'file', raw: '{"v":1}', name: 'plan.json' });
  expect((await answer(files.open([], from))).result).toEqual({ kind: 'cancelled' });
  expect(await files.save([{ v: 1 }], from)).toEqual({ kind: 'cancelled' });
  vi.spyOn(dialogs, 'openFile').mockRejectedValue(new Error('no display'));
  expect(await files.open([], from)).toEqual({ kind: 'cancelled' });
});

test('a file is read up to a size', () => {
  const file = (name: string, size: number) => {
    writeFileSync(join(folder, name), 'é'.repeat(size / 2) + 'x'.repeat(size % 2));
    return readPlanPath(join(folder, name));
  };
  expect(file('fits', 1_048_576)).toMatchObject({ kind: 'file', raw: 'é'.repeat(524_288) });
  const limit = { size: 1_048_577, limit: 1_048_576 };
  expect(file('large', 1_048_577)).toEqual({ kind: 'too-large', name: 'large', ...limit });
  expect(readPlanPath(folder)).toMatchObject({ kind: 'unreadable' });
  expect(readPlanPath(join(folder, 'gone.json'))).toEqual({ kind: 'unreadable', name: 'gone.json' });
});

// Windows lets few users make a link.
test.skipIf(process.platform === 'win32')('saving replaces the file that was chosen, and leaves nothing else', () => {
  const path = (name: string) => join(folder, name);
  const read = (name: string) => readFileSync(path(name), 'utf8');
  writeFileSync(path('plan.json'), 'old and longer');
  symlinkSync(path('plan.json'), path('link.json'));
  expect(writePlanPath(path('link.json'), 'new')).toEqual({
    kind: 'saved',
    path: path('link.json'),
    name: 'link.json',
  });
  expect(read('plan.json')).toBe('new');

  // No room for a second name: one that is too long, and one that is taken.
  const long = `${'x'.repeat(250)}.json`;
  writeFileSync(path('mine.json.tmp'), 'mine');
  for (const name of [long, 'mine.json']) {
    expect(writePlanPath(path(name), 'new')).toMatchObject({ kind: 'saved' });
    expect(read(name)).toBe('new');
  }
  expect(read('mine.json.tmp')).toBe('mine');

  mkdirSync(path('folder'));
  expect(writePlanPath(path('folder'), 'new')).toEqual({ kind: 'unwritable', name: 'folder' });
  expect(writePlanPath(path('gone/plan.json'), 'new')).toEqual({ kind: 'unwritable', name: 'plan.json' });
  expect(readdirSync(folder).sort()).toEqual(['folder', 'link.json', 'mine.json', 'mine.json.tmp', 'plan.json', long]);
});
