/*
 * Plays two stories in the panel: the one offered after a version change, and an older one read
 * from a file and started from the settings. The test writes the file, sets an earlier last
 * version and reloads, since the offer depends on the version found at the start of the page. It
 * then moves through the story by keyboard, leaves it for another page and comes back, and at the
 * end reads the file again to see which stories were kept.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startApp } from '../support/app';
import { startService } from '../support/service';

test('who comes from an older version is offered its story; what leads out of it leads back', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  // One of an earlier version, as that version wrote it; and something that is none.
  const earlier = {
    schema: 1,
    source: 'local',
    id: 'whats-new-0.9.0',
    kind: 'whatsNew',
    platforms: ['desktop'],
    title: { text: 'The news of long ago' },
    slides: [
      { id: 'one', elements: [{ type: 'text' }, { type: 'text', at: { x: 0.5, y: 0.5 }, copy: { text: 'Old' } }] },
    ],
  };
  // The first entry has a number where slides belong; it must be gone from the file at the end,
  // while the valid one beside it stays.
  writeFileSync(join(app.folder, 'kept-stories.json'), JSON.stringify([{ slides: 1 }, earlier]));
  const panel = await app.panel();
  // Waits until the page has set a version of its own, so that the 0.24.3 set next replaces it and
  // is not itself replaced.
  await panel.waitForFunction(() => window.useTovrin?.getState().lastRunVersion);
  await panel.evaluate(() => window.useTovrin?.getState().setPreferences({ lastRunVersion: '0.24.3', tourSeen: true }));
  await panel.reload();
  await panel.getByRole('button', { name: 'View', exact: true }).click();

  const title = (name: string) => panel.getByRole('heading', { name });
  const seen = () => panel.evaluate(() => window.useTovrin?.getState().storiesSeen?.['whats-new-0.25.0']?.outcome);
  await title('Sign up right here').waitFor();
  // A story counts as skipped from the moment it shows, and becomes completed only further on, so
  // one that is broken off needs no extra step.
  expect(await seen()).toBe('skipped');
  await panel.keyboard.press('Space');
  await panel.getByText('Paused', { exact: true }).waitFor();
  await panel.keyboard.press('ArrowRight');
  await panel.keyboard.press('ArrowRight');
  // Pressed on the button, Space opens the reminders; pressed on the page above, the same key
  // paused the story.
  await panel.getByRole('button', { name: 'Choose reminders' }).press('Space');
  await panel.getByText('Quiet hours').waitFor();
  expect(await seen()).toBe('completed');
  // Its keys are not the story's, which still fades beneath.
  await panel.keyboard.press('Escape');
  await panel.locator('.back-chevron').last().press('Enter');
  await title('Looked after while you work').waitFor();
  await panel.keyboard.press('Escape');
  await panel.getByRole('button', { name: /^Start/ }).waitFor();
  // Leaving takes a moment in which the old slide is still in the page, so the test waits until it
  // is detached.
  await title('Looked after while you work').waitFor({ state: 'detached' });

  await panel.evaluate(() => window.useTovrin?.getState().goToPage('settings', { tab: 'stories' }));
  await panel.getByRole('button', { name: 'Play: The news of long ago' }).click();
  await panel.getByText('Old', { exact: true }).waitFor();
  // It hears keys as soon as it plays.
  await panel.locator('.story:not([data-held])').waitFor();
  await panel.keyboard.press('ArrowRight');
  // The index counts from 0, so this waits for the second 'Watched', when both stories carry the
  // mark.
  await panel.getByText('Watched').nth(1).waitFor();
  const kept = JSON.parse(app.read('kept-stories.json')) as { id: string }[];
  expect(kept.map(({ id }) => id)).toEqual(['whats-new-0.9.0', 'whats-new-0.25.0']);
});
