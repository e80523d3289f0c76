import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import type { KeptTexts } from '../../../shared/settings';

let browser: Map<string, string>;
let file: KeptTexts;

/** A page that opens now finds this browser and this file. */
async function openPage() {
  vi.resetModules();
  return import('./kept');
}
const saved = () => vi.advanceTimersByTimeAsync(1000);
/** The browser had written nothing since then. */
const cutOff = (written: Map<string, string>) => {
  browser = new Map(written);
};

beforeEach(() => {
  browser = new Map();
  file = { at: 0, texts: {} };
  stopTime('2026-03-04T09:00:00Z');
  const kept = {
    read: () => file,
    write(texts: KeptTexts['texts'], at: number) {
      file = { at, texts: { ...file.texts, ...texts } };
    },
  };
  const startup = {
    get keptAt() {
      return file.at;
    },
  };
  vi.stubGlobal('window', { api: { kept }, startup });
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => browser.get(key) ?? null,
    setItem: (key: string, text: string) => void browser.set(key, text),
    removeItem: (key: string) => void browser.delete(key),
  });
  onTestFinished(() => {
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });
});

test('what the browser had not written when the power went is there again, and what was gone stays away', async () => {
  const { keep, cache } = await openPage();
  keep('choice', 'old');
  keep('waiting', 'for somebody');
  cache('picture', 'old');
  const written = new Map(browser);
  keep('choice', 'new');
  keep('waiting', null);
  cache('picture', 'new');
  await saved();
  cutOff(written);

  const { readKept } = await openPage();
  expect(['choice', 'waiting', 'picture'].map(readKept)).toEqual(['new', null, 'old']);
});

test('what a page could not tell any more before it went is taken from the browser, and copied', async () => {
  const first = await openPage();
  first.keep('choice', 'old');
  await saved();
  vi.advanceTimersByTime(5000);
  first.keep('choice', 'new');
  vi.clearAllTimers();

  const next = await openPage();
  expect(next.readKept('choice')).toBe('new');
  await saved();
  cutOff(new Map());
  expect((await openPage()).readKept('choice')).toBe('new');
});

test('a clock that was set back makes nothing older', async () => {
  const { keep } = await openPage();
  keep('choice', 'old');
  const written = new Map(browser);
  vi.setSystemTime('2026-03-01T09:00:00Z');
  keep('choice', 'new');
  await saved();
  cutOff(written);
  expect((await openPage()).readKept('choice')).toBe('new');
});
