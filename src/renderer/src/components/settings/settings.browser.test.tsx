import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { startup } from '../../../../bridge/settings';
import { useTovrin } from '../../store/index';
import type { SettingsTarget } from '../../store/places';
import { openPage } from '../../testing/openPage';
import { Settings } from './Settings';

const state = useTovrin.getState;
const box = (name: string) => page.getByRole('checkbox', { name, exact: true });

async function openSettings(tab: SettingsTarget['tab'], answers: Parameters<typeof openPage>[1] = {}) {
  const core = await openPage([], answers);
  const view = (target: SettingsTarget) => <Settings onClose={() => {}} scrollTo={target} />;
  const { rerender } = await render(view({ tab }));
  return { core, ask: (target: SettingsTarget) => rerender(view(target)) };
}

test('a general setting acts as it is pressed, and nothing is written before', async () => {
  let opens = false;
  const { core } = await openSettings('general', {
    answers: {
      config: { get: () => ({ focus: 25 }), set: () => ({ kind: null, remaining: 0, total: 0, isRunning: false }) },
      startup: {
        get: () => opens,
        set: (open) => {
          opens = open;
          return open;
        },
      },
    },
  });
  await expect.element(box('Open at startup')).not.toBeChecked();
  expect([core.sent('prefs.set'), core.sent('config.set')]).toEqual([[], []]);

  await page.getByText('Open Tovrin when you log in').click();
  await expect.element(box('Open at startup')).toBeChecked();
  expect(opens).toBe(true);
  // The tray's menu changes it too.
  core.tell(startup.onChanged, false);
  await expect.element(box('Open at startup')).not.toBeChecked();

  // Held from 25 on, it stops at 90.
  const more = page.getByRole('group', { name: 'Default focus length' }).getByRole('button', { name: /^More/ });
  more.element().focus();
  for (let presses = 0; presses < 70; presses += 1) await userEvent.keyboard('{Enter}');
  expect(state().focusLength).toBe(90);
  state().flushPendingPersist();
  expect(core.sent('config.set').at(-1)).toEqual([{ focus: 90 }]);
  await vi.waitFor(() => expect(core.sent('prefs.set').at(-1)).toEqual([{ freeFocusDefault: 90 }]));
});
