/*
 * Presses at moments when the page is changing under the pointer, and checks that a press meant
 * for one thing does not reach another. `pressTwice` works with raw mouse events at a fixed point,
 * since a locator's click would look for its target again. The test puts sheets on the page by
 * setting the store directly, each on top of what the step before left behind.
 */
import { setTimeout as wait } from 'node:timers/promises';
import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { keepCalm, seen, skipTour, startApp } from '../support/app';
import { startService } from '../support/service';

/** A double click as the system sees it: two presses at one place, whatever stands there by then. */
async function pressTwice(what: Locator) {
  // A trial click waits until the target is visible, still and enabled but does not press it, so
  // the box measured next is its final place.
  await what.click({ trial: true });
  const box = await what.boundingBox();
  if (!box) throw new Error('There is nothing to press.');
  const { mouse } = what.page();
  await mouse.move(box.x + box.width / 2, box.y + box.height / 2);
  for (const clickCount of [1, 2]) {
    await mouse.down({ clickCount });
    await mouse.up({ clickCount });
    // Leaves the page time to swap what lies under the pointer before the second press lands
    // there.
    await wait(200);
  }
}

test('a press does what the user saw, and nothing that has come or gone meanwhile', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  const state = (change: object) => page.evaluate((change) => window.useTovrin?.setState(change as never), change);
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await skipTour(page);
  await keepCalm(page);

  await button('Focus with a stranger').click();
  await button('Continue').click();
  await pressTwice(button('Find someone'));
  await button('Stop waiting').click();
  await page.getByText('Looking for someone…').waitFor({ state: 'detached' });
  // The second press must neither queue again nor hit the button that stops the waiting.
  expect(service.received('POST /api/stranger/guest/queue')).toHaveLength(1);

  // Behind it lies the button that closes the window.
  await state({ pendingStory: 'whats-new-0.25.0' });
  await pressTwice(button('View'));
  await page.getByRole('heading', { name: 'Sign up right here' }).waitFor();
  await page.keyboard.press('Escape');
  await button('Start · 25m').waitFor();

  await state({ aiFeedbackPrompt: { title: 'Essay', existing: [], tags: [], steps: ['Outline'] } });
  await page.locator('label:has([aria-label="3 stars"])').click();
  const comment = page.getByPlaceholder('Optional, but it really helps us.');
  await comment.fill('Too coarse');
  await state({ serverUnreachable: true });
  const drawer = page.getByRole('dialog', { name: "Can't reach Tovrin" });
  await seen(page, "Can't reach Tovrin");
  // This point lies outside the drawer. The press may close the drawer but not the feedback sheet
  // beneath it, whose half-written comment has to be there still.
  await page.mouse.click(80, 200);
  await drawer.waitFor({ state: 'detached' });
  expect(await comment.inputValue()).toBe('Too coarse');
  // More than one button may bear this name, and the last in the document is taken.
  await button('Close').last().click();
  await comment.waitFor({ state: 'detached' });

  // It rises by itself, and takes none yet.
  await state({ minimalist: false, levelCeremony: 12 });
  await page.locator('.sheet[data-settles]', { hasText: 'A new light joins your sky' }).waitFor();
});
