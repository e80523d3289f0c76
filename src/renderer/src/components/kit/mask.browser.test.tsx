/*
 * Puts a private name, line and field into one card that is itself a button, and follows it
 * through streamer mode on a stopped clock. Texts are read from the regions, while the field is
 * judged by its style, as it keeps its value. Each eye has a time of its own.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../../test/support/time';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { MASK, useMask } from './mask';
import { Private, PrivateLine, usePrivateInput } from './Private';

const button = (name: string) => page.getByRole('button', { name });

function Card({ onOpen }: { onOpen: () => void }) {
  const mask = useMask();
  const { inputProps, eye } = usePrivateInput();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a card with buttons of its own.
    <div role="button" tabIndex={0} aria-label={`Open ${mask('Al')}`} onClick={onOpen} onKeyDown={onOpen}>
      <section aria-label="name">
        <Private value="Al" />
        <Private value="" />
      </section>
      <section aria-label="line">
        <PrivateLine render={(p) => `${p('Ben')} asked ${p('Al')}${p(null)}`} />
      </section>
      <section aria-label="field">
        <input defaultValue="sk-1" {...inputProps} />
        {eye}
      </section>
    </div>
  );
}

const shown = () => ['name', 'line'].map((name) => page.getByRole('region', { name }).element().textContent);

test('on air what is private is hidden, whoever looks sees it for half a minute', async () => {
  stopTime();
  // Set up at once, so that real time returns even when the test fails.
  onTestFinished(() => void vi.useRealTimers());
  fakeCore();
  const open = vi.fn();
  await render(<Card onOpen={open} />);
  expect([shown(), button('Show').elements()]).toEqual([['Al', 'Ben asked Al'], []]);

  useTovrin.setState({ streamerMode: true });
  await expect.poll(shown).toEqual([MASK, `${MASK} asked ${MASK} `]);
  await expect.element(button(`Open ${MASK}`)).toBeVisible();
  const field = () => getComputedStyle(page.getByRole('textbox').element()).getPropertyValue('-webkit-text-security');
  expect(field()).toBe('disc');

  // The elements are kept because their name changes once they are pressed. The empty value has no
  // button, so the third is the field's.
  const [name, , key] = button('Show').elements() as HTMLElement[];
  key?.click();
  await expect.poll(field).toBe('none');
  name?.focus();
  await userEvent.keyboard('{Enter}');
  await expect.poll(shown).toEqual(['Al', `${MASK} asked ${MASK} `]);
  vi.advanceTimersByTime(29_000);
  name?.click();
  await expect.poll(shown).toEqual([MASK, expect.anything()]);
  // It begins anew.
  name?.click();
  await expect.poll(shown).toEqual(['Al', expect.anything()]);
  // Had the first 29 seconds still counted, the name would be hidden after one more.
  vi.advanceTimersByTime(29_999);
  expect(shown()[0]).toBe('Al');
  vi.advanceTimersByTime(1);
  await expect.poll(shown).toEqual([MASK, expect.anything()]);
  expect(field()).toBe('disc');

  name?.click();
  await expect.poll(shown).toEqual(['Al', expect.anything()]);
  useTovrin.setState({ streamerMode: false });
  // Waits until the card is drawn without streamer mode; otherwise both changes could fall into
  // one draw, and nothing would be forgotten.
  await expect.poll(() => button('Hide').elements()).toHaveLength(0);
  useTovrin.setState({ streamerMode: true });
  await expect.poll(shown).toEqual([MASK, expect.anything()]);
  // The presses on the eyes, by click and by key, all happened inside a card that opens on both.
  expect(open).not.toHaveBeenCalled();
});
