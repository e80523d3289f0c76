/*
 * Lets a component fail inside the boundary, in a real browser, and checks what the user sees and
 * what the core is told. `crash` sets up a fake core with the given answers, renders the failing
 * child, and hands back the core, the `reload` spy and the container for the checks.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type Answers, fakeCore } from '../testing/fakeCore';
import { RootErrorBoundary } from './RootErrorBoundary';

/**
 * Its name matters: the test looks for it in both the error's stack and the component stack.
 */
function Broken(): never {
  throw new TypeError('tasks is undefined');
}

async function crash(answers: Answers) {
  // React repeats what the boundary has caught.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The core has to be in place before rendering, since the boundary reports as soon as it has
  // caught something.
  const core = fakeCore(answers);
  const reload = vi.fn();
  const { container } = await render(
    <RootErrorBoundary reload={reload}>
      <Broken />
    </RootErrorBoundary>,
  );
  return { core, reload, container };
}

test('a failure while drawing is reported and leaves a way on', async () => {
  const { core, reload, container } = await crash({ prefs: { initialLang: () => 'en' } });
  await expect.element(page.getByRole('alert')).toHaveTextContent(/Tovrin hit a snag.*tasks is undefined/);
  expect(core.sent('crashReporter.report')).toEqual([
    [
      {
        name: 'TypeError',
        message: 'tasks is undefined',
        stack: expect.stringContaining('Broken'),
        isFatal: true,
        context: {
          kind: 'root-render',
          componentStack: expect.stringContaining('Broken'),
          breadcrumbs: [expect.stringMatching(/s render:error$/)],
          route: location.pathname,
        },
      },
    ],
  ]);
  // `reload` is a spy here, so the page stays and the button's changed text can be seen.
  const button = page.getByRole('button');
  await button.click();
  await expect.element(button).toHaveTextContent('Reloading…');
  expect(reload).toHaveBeenCalledOnce();

  // In the frameless companion the screen is all there is to take hold of.
  const region = (element: Element | null) =>
    getComputedStyle(element as Element).getPropertyValue('-webkit-app-region');
  expect(region(container.querySelector('h1'))).toBe('drag');
  expect(region(button.element())).toBe('no-drag');
});

test('the crash screen needs neither the core nor an error that is one', async () => {
  // No answer is set for the saved language, yet the button must carry its text.
  await crash({});
  await expect.element(page.getByRole('button')).toHaveTextContent('Reload Tovrin');
});

test.each([true, false])('that details were sent is said only when they were: %s', async (sent) => {
  const { core } = await crash({ crashReporter: { report: () => sent } });
  // The note can change only after the report has been answered. Without this wait, the case of
  // `false` would pass before anything was sent.
  await expect.poll(() => core.sent('crashReporter.report')).toHaveLength(1);
  const note = page.getByText('The details were sent');
  if (sent) await expect.element(note).toBeVisible();
  else await expect.element(note).not.toBeVisible();
});
