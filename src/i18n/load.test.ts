import { expect, test } from 'vitest';
import { loadTexts } from './load';

test('a language without texts is English', async () => {
  const { t, all } = await loadTexts('uk');
  expect(t('timer.stop')).toBe('Stop');
  expect((await all())('nudge.notifyTitle')).toBe('A little nudge');
});
