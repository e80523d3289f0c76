import { expect, test, vi } from 'vitest';
import type { Lang } from './languages';
import { loadTexts } from './load';

const lost = () => Promise.reject(new Error('the file is damaged'));
const english = {
  frame: async () => ({ catalog: { 'timer.stop': 'Stop' } }),
  rest: async () => ({ catalog: { 'nudge.notifyTitle': 'A little nudge' } }),
};
vi.mock('virtual:texts', () => ({ texts: { en: english, de: { frame: lost, rest: lost } } }));

test.each(['de', 'a language of a later version'])('%s without texts that can be loaded is English', async (lang) => {
  const { t, all } = await loadTexts(lang as Lang);
  expect(t('timer.stop')).toBe('Stop');
  expect((await all())('nudge.notifyTitle')).toBe('A little nudge');
});
