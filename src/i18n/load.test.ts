/*
 * Checks that loadTexts falls back to English, for the first frame and the rest alike, whether a
 * language's files fail to load or it has no entry.
 */
import { expect, test, vi } from 'vitest';
import type { Lang } from './languages';
import { loadTexts } from './load';

vi.mock('virtual:texts', () => {
  const has = (catalog: object) => async () => ({ catalog });
  // Rejects only when called, so each part fails by itself.
  const lost = () => Promise.reject(new Error('the file is damaged'));
  const english = { frame: has({ 'timer.stop': 'Stop' }), rest: has({ 'nudge.notifyTitle': 'A little nudge' }) };
  return { texts: { en: english, de: { frame: lost, rest: lost } } };
});

test.each(['de', 'a language of a later version'])('%s without texts that can be loaded is English', async (lang) => {
  const { t, all } = await loadTexts(lang as Lang);
  expect(t('timer.stop')).toBe('Stop');
  expect((await all())('nudge.notifyTitle')).toBe('A little nudge');
});
