/*
 * Imports a plan from a file, saves it to another and imports that one again. The page's buttons
 * open the system's file dialogs, which `desk` answers with a path, so each click has to come
 * before its `desk.file`. What the core lists before and after the second import must be equal,
 * which shows that the round trip adds and alters nothing.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { startApp } from '../support/app';
import { openDesk } from '../support/desk';

/**
 * The project is called `__proto__` because a plain object used as a lookup by name would find its
 * prototype under that key instead of the project.
 */
const PLAN = {
  tovrin: { plan: 1 },
  projects: [{ name: '__proto__', color: '#38bdf8' }],
  tags: [{ name: 'writing' }],
  recurring: [
    {
      title: 'Write the next chapter',
      project: '__proto__',
      tags: ['writing'],
      repeat: { every: 'week', weekdays: ['mon', 'thu'], at: ['07:00'] },
      steps: [{ title: 'Read', minutes: 15 }],
    },
  ],
};

test('a plan comes in as a file, and one that was saved changes nothing when it is read back', async () => {
  const app = await startApp();
  const desk = openDesk(app.folder);
  const panel = await app.panel();
  const button = (name: string) => panel.getByRole('button', { name, exact: true });
  const dialog = (name: string) => panel.getByRole('dialog', { name });
  const [written, saved] = ['written.json', 'saved.json'].map((name) => join(app.home, name)) as [string, string];
  writeFileSync(written, JSON.stringify(PLAN));
  await panel.evaluate(() => window.useTovrin?.getState().goToPage('settings', { tab: 'plan' }));

  await button('Choose a file').click();
  await desk.file(written);
  await dialog('What this will change').getByText('From written.json').waitFor();
  await button('Import').click();
  await dialog('Your plan is in').waitFor();
  await button('Done').click();
  const library = () =>
    panel.evaluate(async () => [
      await window.api.projects.list(),
      await window.api.tags.list(),
      await window.api.templates.list(),
    ]);
  // Taken after the first import, as the state that the second one has to leave alone.
  const before = await library();
  expect(JSON.stringify(before)).toContain('Write the next chapter');

  await panel.getByRole('checkbox', { name: 'Include how the last 90 days actually went' }).press('Space');
  await button('Save a file').click();
  await desk.file(saved);
  // Reading throws while the file is missing or half written, and `waitFor` tries again until it
  // parses and holds the recurring entries.
  await vi.waitFor(() => expect(JSON.parse(readFileSync(saved, 'utf8')).recurring).toMatchObject(PLAN.recurring));

  await button('Choose a file').click();
  await desk.file(saved);
  await dialog('What this will change').getByText('Nothing in this plan changes anything you already have.').waitFor();
  await button('Import').click();
  await dialog('Your plan is in').waitFor();
  // A second copy of a project, tag or template would make the lists differ here.
  expect(await library()).toEqual(before);
});
