import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { beginScopeChange } from '../../sync/scope';
import { muchLater } from '../../testing/later';
import { ToastHost } from './ToastHost';
import { useHoldToasts, useToastInset, useToasts } from './toasts';

const { push } = useToasts.getState();
const toast = (text: string) => page.getByText(text);

function Gate() {
  const [open, setOpen] = useState(true);
  return open ? <OpenGate onLeave={() => setOpen(false)} /> : null;
}

function OpenGate({ onLeave }: { onLeave: () => void }) {
  useHoldToasts(true);
  return (
    <button type="button" onClick={onLeave}>
      Leave
    </button>
  );
}

afterEach(() => {
  useToasts.setState({ items: [] });
  useToastInset.setState({ px: 0 });
});

test('toasts stand above the bottom bars, the newest lowest, and go by themselves unless somebody is on them', async () => {
  const shown: string[] = [];
  document.documentElement.style.setProperty('--music-bar-h', '62px');
  await render(<ToastHost />);
  push('First');
  push('Second', 'info', { label: 'Show', onClick: () => shown.push('Second') });
  push('Third', 'error');
  await expect.element(toast('Third')).toBeVisible();
  const row = (text: string) => toast(text).element().closest('.toast') as HTMLElement;
  await Promise.all(
    row('Third')
      .getAnimations()
      .map(({ finished }) => finished),
  );
  expect(window.innerHeight - row('Third').getBoundingClientRect().bottom).toBeCloseTo(62 + 48, 0);
  expect(row('First').offsetTop).toBeLessThan(row('Third').offsetTop);
  useToastInset.getState().setInset(100);
  await expect.poll(() => window.innerHeight - row('Third').getBoundingClientRect().bottom).toBeCloseTo(62 + 110, 0);

  await page.getByRole('button', { name: 'Show' }).click();
  expect(shown).toEqual(['Second']);
  await expect.element(toast('Second')).not.toBeInTheDocument();
  await toast('First').hover();
  const countdown = (text: string) => row(text).querySelector('.countdown i')?.getAnimations()[0];
  await expect.poll(() => countdown('First')?.playState).toBe('paused');
  await expect.element(toast('Third')).not.toBeInTheDocument();
  await expect.element(toast('First')).toBeVisible();
  document.documentElement.style.removeProperty('--music-bar-h');
});

test('what must not be covered keeps toasts waiting, until it is gone; the next user gets none of them', async () => {
  await render(
    <>
      <ToastHost />
      <Gate />
    </>,
  );
  push('For Fay');
  beginScopeChange()();
  push('Later');
  await muchLater();
  await expect.element(toast('Later')).not.toBeInTheDocument();
  await page.getByRole('button', { name: 'Leave' }).click();
  await expect.element(toast('Later')).toBeVisible();
  expect(toast('For Fay').elements()).toEqual([]);
});
