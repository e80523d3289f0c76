import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { ClientCompatView } from '../../../../bridge/clientCompat';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { WindowControls } from '../panel/WindowControls';
import { ForcedUpdateDialog } from './ForcedUpdateDialog';
import { LegalGate } from './LegalGate';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const terms = page.getByRole('dialog', { name: 'A quick confirmation' });
const update = page.getByRole('alertdialog', { name: 'An update is required' });
const { keyboard } = userEvent;

const ada = anAccount({ signedIn: true, termsAccepted: false });
const RUNNING = { kind: 'focus', remaining: 60, total: 60, isRunning: true } as const;

const says = (phase: ClientCompatView['phase'], more: Partial<ClientCompatView> = {}) =>
  useTovrin.setState({
    clientCompat: {
      ...{ status: 'unsupported', updateBy: null, latest: null, minimum: null, downloadUrl: '', note: null },
      ...{ download: 'ready', percent: null, phase, ...more },
    },
  });

const Window = () => (
  <>
    <div className="fixed top-2 right-2">
      <WindowControls maximized={false} label={useTovrin.getState().t} />
    </div>
    <button type="button" className="fixed top-2 left-2">
      Menu
    </button>
    <LegalGate />
    <ForcedUpdateDialog />
  </>
);

const walk = async (steps: number) => {
  const names: string[] = [];
  for (let step = 0; step < steps; step++) {
    await keyboard('{Tab}');
    const { activeElement: at } = document;
    names.push(at?.getAttribute('aria-label') ?? at?.textContent ?? '');
  }
  return names;
};
const WINDOW_BUTTONS = ['Minimize', 'Maximize', 'Close'];

beforeEach(() => page.viewport(620, 768));

test('the terms are asked for after a focus, and leave only the window to be used', async () => {
  let answer: object = { ok: false, code: 'timeout', message: '' };
  const core = fakeCore({
    account: { acceptTerms: () => ({ account: { ...ada, termsAccepted: true }, ...answer }) as never },
  });
  useTovrin.setState({ account: ada, timer: RUNNING });
  await render(<Window />);
  button('Menu').element().focus();
  await expect.element(terms).not.toBeInTheDocument();
  useTovrin.setState({ timer: { ...RUNNING, kind: null } });
  const box = page.getByRole('checkbox');
  await expect.element(box).toHaveFocus();
  await button('Terms of Service').click();
  expect(core.sent('app.openExternal')).toEqual([[expect.stringMatching(/\/terms$/)]]);
  await expect.element(box).not.toBeChecked();
  // Covered, and yet the window can be put away.
  await button('Minimize').click();
  expect(core.sent('window.minimize')).toHaveLength(1);
  expect(document.elementFromPoint(20, 20)?.closest('[data-gate]')).not.toBeNull();

  expect(await walk(2)).toEqual(['Maximize', 'Close']);
  await keyboard('{Tab}{Escape}');
  await expect.element(box).toHaveFocus();
  button('Menu').element().focus();
  await expect.element(box).toHaveFocus();
  await keyboard(' ');
  await button('Continue').click();
  await expect.element(page.getByText('That took too long.')).toBeVisible();
  await expect.element(box).toBeChecked();
  answer = { ok: true, message: '' };
  await button('Continue').click();
  await expect.element(terms).not.toBeInTheDocument();
  await expect.element(button('Menu')).toHaveFocus();
});

test('an update that must be installed lies over everything, once its download takes more than a moment', async () => {
  const core = fakeCore();
  useTovrin.setState({ account: ada });
  says('downloading', { percent: 40 });
  await render(<Window />);
  await expect.element(terms).toBeVisible();
  await expect.element(update).not.toBeInTheDocument();
  await expect.element(update).toHaveTextContent('40%');
  says('failed');
  await button('Try again').click();
  expect(core.sent('clientCompat.retry')).toHaveLength(1);
  says('downloading');
  await expect.element(page.getByText('Downloading the new version…')).toBeVisible();
  says('ready', { note: 'It is worth it.' });
  await expect.element(page.getByText('It is worth it.')).toBeVisible();
  expect(await walk(5)).toEqual(['Update now', ...WINDOW_BUTTONS, 'Update now']);
  await keyboard('{Escape}{Enter}{Enter}');
  expect(core.sent('clientCompat.install')).toHaveLength(1);
  says('none');
  await expect.element(update).not.toBeInTheDocument();
  await expect.element(terms).toBeVisible();
  expect(useTovrin.getState().bottomSheetCount).toBe(1);
});
