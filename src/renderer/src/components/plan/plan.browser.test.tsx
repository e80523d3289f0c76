/*
 * Drives the plan settings and the plan pages of the welcome in a real browser, against a fake
 * core that holds projects, tags and recurring tasks in memory. A test opens a page with
 * `openSettings` or `openPage`, feeds a plan through the text box or a faked file, and then looks
 * at the dialogs, at what was sent to the core and at the store. The library starts with two
 * projects, no tags and the tasks "Run" and "Read", and many expected counts and names rest on
 * that.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { Project, Tag } from '../../../../shared/tags';
import type { Template } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import type { Answers } from '../../testing/fakeCore';
import { aTemplate } from '../../testing/fixtures';
import { openPage } from '../../testing/openPage';
import { PlanBackPage } from '../onboarding/PlanBackPage';
import { PlanCopyPage } from '../onboarding/PlanCopyPage';
import { useOnboardPlan } from '../onboarding/useOnboardPlan';
import { TemplateCardView } from '../templates/TemplateCardView';
import { YourPlanSettings } from './YourPlanSettings';

// With `spy` the real card is still drawn, while its calls are recorded; the test of redrawing
// counts on both.
vi.mock(import('../templates/TemplateCardView'), { spy: true });

const state = useTovrin.getState;
const button = (name: string) => page.getByRole('button', { name, exact: true });
const box = () => page.getByPlaceholder('Paste the plan your chatbot wrote here');
const preview = () => page.getByRole('dialog', { name: 'What this will change' });
const tab = (name: RegExp) => page.getByRole('tab', { name });

/** A core that keeps the three lists. */
function library(answers: Answers = {}) {
  // Fresh for each call, so no test sees what another has written. "Run" lies in Home, which lets
  // a plan that archives Home affect a task.
  let projects: readonly Project[] = [
    { id: 'default', name: 'Default' },
    { id: 'home', name: 'Home' },
  ];
  let tags: readonly Tag[] = [];
  let templates: readonly Template[] = [aTemplate('Run', { projectId: 'home' }), aTemplate('Read')];
  return {
    projects: {
      list: () => projects,
      // Replaces the whole list, as the saves of tags and templates do too: rows left out are
      // gone.
      saveLibrary(rows) {
        projects = rows;
        return { written: rows.length, dropped: 0 };
      },
      ...answers.projects,
    },
    tags: {
      list: () => tags,
      saveLibrary(rows) {
        tags = rows;
        return { written: rows.length, dropped: 0 };
      },
      ...answers.tags,
    },
    templates: {
      list: () => templates,
      paused: () => [],
      setAll(rows) {
        templates = rows;
        return rows;
      },
      markSpawned: () => templates,
      ...answers.templates,
    },
    plan: answers.plan,
  } satisfies Answers;
}

async function openSettings(answers?: Answers) {
  // The smallest panel.
  await page.viewport(620, 768);
  const core = await openPage([], { answers: library(answers) });
  await render(<YourPlanSettings />);
  return core;
}

/**
 * Adds the `tovrin` header, so tests give only the rows they are about.
 */
const plan = (rows: object) => JSON.stringify({ tovrin: { plan: 1 }, ...rows });
/**
 * A string goes into the box as it is, for plans with words around them; an object is wrapped by
 * `plan` first.
 */
async function check(rows: object | string) {
  await box().fill(typeof rows === 'string' ? rows : plan(rows));
  await button('Check this plan').click();
}
/**
 * Names a project the library does not have, so a plan with this task also brings in Garden,
 * unless a test overrides `project`.
 */
const SOW = { title: 'Sow', project: 'Garden', repeat: { every: 'day' } };

test('a plan comes in with words around it, is edited, and is written once', async () => {
  // The plan archives Home, where "Run" lives, and brings in "Sow" for a new Garden. Undoing the
  // first and deleting the second leaves one new task as the only change.
  const core = await openSettings();
  await check(
    `Here you are:\n\`\`\`json\n${plan({ projects: [{ name: 'Home', archive: true }], recurring: [SOW] })}\n\`\`\`\nEnjoy!`,
  );
  await expect.element(preview()).toHaveTextContent('its recurring tasks stop appearing too');
  await tab(/^Recurring/).click();
  await button('Run').click();
  // Taking back the archiving of Home from the task's side also keeps "Run" active, so the reason
  // disappears from the preview.
  await button('Keep Home active instead').click();
  await expect.element(preview()).not.toHaveTextContent('archived because');
  await tab(/^Projects/).click();
  // Of the garden, which only a task has named.
  await button('Delete').nth(1).click();
  // "Sow" loses its project but stays in the plan.
  await expect.element(preview()).toHaveTextContent('1 recurring task in this plan goes to Default instead.');
  // Up to here everything was an edit of the draft; nothing may reach the core before Import.
  expect(core.sent('projects.saveLibrary')).toEqual([]);

  // Clicked directly, twice in the same tick, so the second press comes before the button can be
  // drawn as busy. Waiting for the button, as the locator's `click` does, would miss that case.
  const press = button('Import').element() as HTMLElement;
  press.click();
  press.click();
  const done = page.getByRole('dialog', { name: 'Your plan is in' });
  await expect.element(done).toHaveTextContent(/Projectsno changeTagsno changeRecurring tasks1 new/);
  expect(core.sent('templates.setAll')).toHaveLength(1);
  // "Run" must not be archived, and "Sow" is added behind the existing tasks.
  expect(state().templates.map(({ title, archived }) => [title, archived])).toEqual([
    ['Run', undefined],
    ['Read', undefined],
    ['Sow', undefined],
  ]);
  await button('Done').click();
  await expect.element(box()).toHaveValue('');
});

test('an edit draws only its own row again', async () => {
  await openSettings();
  await check({ recurring: Array.from({ length: 20 }, (_, n) => ({ ...SOW, title: `Sow ${n}` })) });
  await tab(/^Recurring/).click();
  // The last are drawn once there is time.
  await expect.element(button('Sow 19')).toBeInTheDocument();
  // Forgets the draws of the first display, so only those caused by the deletion are counted.
  vi.mocked(TemplateCardView).mockClear();
  // `nth` counts from zero, so this is the row of "Sow 3".
  await button('Delete').nth(3).click();
  await expect.element(button('Put it back')).toBeVisible();
  // A set of titles, because the row may be drawn more than once; what matters is that no other
  // row is.
  const drawn = new Set(vi.mocked(TemplateCardView).mock.calls.map(([{ template }]) => template.title));
  expect([...drawn]).toEqual(['Sow 3']);
});

test('whatever keeps a plan from being written leaves the edits, and says why', async () => {
  // Switched off later in the test, so the same dialog first fails to import and then succeeds.
  let refuses = true;
  const core = await openSettings({
    templates: {
      setAll(rows) {
        if (refuses) throw new Error('The disk is full');
        return rows;
      },
    },
  });
  await check({ recurring: [{ ...SOW, project: 'Home' }] });
  await tab(/^Recurring/).click();
  await button('Import').click();
  await expect.element(preview()).toHaveTextContent('Tovrin could not finish importing your plan.');

  // Somebody else changes the library. Another order alone says nothing.
  const told = 'Something changed on another device while this was open.';
  // The same projects, reversed: a comparison by position or by reference would wrongly report a
  // change.
  useTovrin.setState(({ projects }) => ({ projects: projects.toReversed() }));
  await expect.element(preview()).not.toHaveTextContent(told);
  // A tag more is a real difference, so the notice has to appear.
  useTovrin.setState(({ tags }) => ({ tags: [...tags, { id: 'x', name: 'x', color: '#7c83ff' }] }));
  await expect.element(preview()).toHaveTextContent(told);
  await button('Check again').click();
  await expect.element(preview()).not.toHaveTextContent(told);
  // Checking again also clears the failure of the earlier import.
  await expect.element(preview()).not.toHaveTextContent('could not finish');

  // Pressed by keyboard, because the deletion removes the focused button, and focus would fall
  // back to the page if nobody moved it.
  (button('Delete').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Put it back')).toBeVisible();
  // The button that was pressed is gone; the keyboard is still at its row.
  await expect.poll(() => document.activeElement?.matches('[data-row]')).toBe(true);
  // Escape with unsaved edits asks first; "Keep editing" returns to the draft, where the deletion
  // can still be undone.
  await userEvent.keyboard('{Escape}');
  await button('Keep editing').click();
  await button('Put it back').click();
  refuses = false;
  await button('Import').click();
  await expect.element(button('Done')).toBeVisible();
  // The last write carries one argument with three rows: "Run", "Read" and the restored "Sow". The
  // empty objects match any row, but the length has to be right.
  expect(core.sent('templates.setAll').at(-1)).toMatchObject([[{}, {}, { title: SOW.title }]]);
});

test('what needs a fix is shown where it is, and cannot be imported', async () => {
  await openSettings();
  await check({
    recurring: [
      { ...SOW, project: 'Home' },
      { ...SOW, title: 'Reap' },
    ],
  });
  await tab(/^Recurring/).click();
  await button('Task options').last().click();
  await page.getByText('Rename').click();
  // Gives a new task the title of one the library already holds.
  await userEvent.keyboard('{ControlOrMeta>}a{/ControlOrMeta}Run{Enter}');
  await expect.element(preview()).toHaveTextContent('1 thing needs a fix before you can import.');
  // The state is told by `aria-disabled`, so that is what is checked here, not the `disabled`
  // attribute.
  await expect.element(button('Import')).toHaveAttribute('aria-disabled', 'true');
  // Moves away from the fault, so that "Show me" has to change the tab as well as move the focus
  // to the message.
  await tab(/^Tags/).click();
  await expect.element(preview()).toHaveTextContent('This plan doesn’t mention any tags.');
  await button('Show me').click();
  await expect.element(page.getByText('You already have a recurring task called “Run”')).toBeVisible();
  expect(document.activeElement).toHaveTextContent('You already have a recurring task');
});

test('nothing is read or saved while a list cannot be read, or once somebody else is there', async () => {
  // While this is set, the list of tags throws; projects and templates can still be read, so one
  // list is enough to stop everything.
  let broken = true;
  const tags = () => {
    if (broken) throw new Error('damaged');
    return [];
  };
  const core = await openSettings({ tags: { list: tags } });
  const unread = page.getByText('Tovrin can’t read all of your projects').first();
  await check({ recurring: [SOW] });
  await expect.element(unread).toBeVisible();
  await button('Save a file').click();
  // Waits until the attempt is over; otherwise the check for no save could pass simply because
  // nothing had happened yet.
  await expect.element(button('Save a file')).not.toHaveAttribute('aria-busy');
  expect(core.sent('plan.save')).toEqual([]);

  broken = false;
  // The text is still in the box after the refusal, so the same plan can be checked again.
  await button('Check this plan').click();
  await expect.element(preview()).toBeVisible();
  // Begins a change of scope and at once calls the function it returns. The import was opened for
  // the user before, so it closes and its text is removed.
  beginScopeChange()();
  await expect.element(page.getByText('Somebody else is signed in now')).toBeVisible();
  await expect.element(preview()).not.toBeInTheDocument();
  await expect.element(box()).toHaveValue('');
  expect(core.sent('projects.saveLibrary')).toEqual([]);
});

test('faults are told all at once, as a report for the chatbot; a text that is too long leaves the box', async () => {
  // Takes the place of the real clipboard, whose access a browser may deny, and keeps the text for
  // inspection.
  const copied = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  // Counts the calls of `open`: first an unreadable file, then a cancelled dialog, then a plan
  // with faults, and cancelled from there on.
  let pick = 0;
  await openSettings({
    plan: {
      open: () =>
        [
          { kind: 'unreadable', name: 'plan.json' } as const,
          { kind: 'cancelled' } as const,
          {
            kind: 'file',
            name: 'plan.json',
            raw: plan({ projects: [{}], tags: [{ name: 'a', color: 'red' }] }),
          } as const,
        ][pick++] ?? { kind: 'cancelled' },
    },
  });
  await button('Choose a file').click();
  await expect.element(page.getByText('Tovrin could not read "plan.json".')).toBeVisible();
  await button('Choose a file').click();
  // Even a cancelled choice removes the note about the file before.
  await expect.element(page.getByText('Tovrin could not read "plan.json".')).not.toBeInTheDocument();
  await button('Choose a file').click();
  // One fault is the project without a name, the other the colour "red". Both are reported
  // together instead of stopping at the first.
  await expect.element(page.getByText('Tovrin found 2 things to fix')).toBeVisible();
  await button('Copy report').click();
  await expect.element(button('Copied')).toBeVisible();
  // The report names the place of a fault by its path, counted from zero.
  expect(copied.mock.calls[0]?.[0]).toContain('- tags[0].color: ');
  await userEvent.keyboard('{Escape}');

  // A long list goes on as it is read.
  await check({ tags: Array(150).fill(0) });
  // None of the 150 zeros is a tag, so each gives one fault.
  await expect.element(page.getByText('Tovrin found 150 things to fix')).toBeVisible();
  // The heading counts all faults, but the last row is not drawn yet.
  expect(page.getByText('tags[149]', { exact: true }).query()).toBeNull();
  // Scrolling to a row further down makes the list draw the rest.
  page.getByText('tags[99]', { exact: true }).element().scrollIntoView();
  await expect.element(page.getByText('tags[149]', { exact: true })).toBeInTheDocument();
  await userEvent.keyboard('{Escape}');

  // Fewer letters than bytes.
  const setText = (text: string) => {
    const element = box().element() as HTMLTextAreaElement;
    // React tracks the value through a setter of its own on the element. Calling the one of the
    // prototype goes round it, so the event that follows is taken for a real change.
    Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')?.set?.call(element, text);
    element.dispatchEvent(new Event('input', { bubbles: true }));
  };
  // "é" takes two bytes in UTF-8: 524,289 letters make 1,048,578 bytes, two more than 1,048,576. A
  // limit that counted letters would let this through.
  setText('é'.repeat(524_289));
  await button('Check this plan').click();
  await expect.element(page.getByText('That is 1.0 MB of text')).toBeVisible();
  await expect.element(box()).toHaveValue('');
});

function Welcome() {
  // One flow is shared by both pages, as the copying, the pasted text and its faults belong to the
  // same import.
  const flow = useOnboardPlan();
  return (
    <>
      <PlanCopyPage flow={flow} onAlreadyCopied={flow.markCopied} />
      <PlanBackPage flow={flow} />
      <button type="button" onClick={flow.importPasted}>
        Go
      </button>
    </>
  );
}

test('in the welcome the prompt can be copied by hand, and a sound plan is written at once', async () => {
  // Only the first attempt to copy fails; that is what brings up the text box for copying by hand.
  const copy = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('blocked'));
  await openPage([], { answers: library() });
  await render(<Welcome />);
  await button('Copy the prompt').click();
  const byHand = page.getByRole('textbox', { name: 'The prompt for your chatbot' });
  (byHand.element() as HTMLTextAreaElement).focus();
  // Focus alone has to select the prompt, so that the user only needs to press the keys for
  // copying.
  expect(String(getSelection())).toContain('THE SCHEMA');
  await button('I already copied it').click();
  copy.mockResolvedValue();
  await button('Copy again').click();
  await expect.element(button('Copied')).toBeVisible();
  // Once a copy has worked, the way by hand is no longer offered.
  await expect.element(byHand).not.toBeInTheDocument();

  await box().fill(plan({ tags: [{}] }));
  await button('Go').click();
  await expect.element(page.getByText('Tovrin found 1 thing to fix')).toBeVisible();
  await box().fill(plan({ tags: [{ name: 'writing' }] }));
  // Changing the text drops the faults of the old one, before the new one has been checked.
  await expect.element(page.getByText('Tovrin found 1 thing to fix')).not.toBeInTheDocument();
  await button('Go').click();
  // No preview comes between in the welcome: a plan without faults goes straight to the result.
  await expect.element(page.getByRole('heading', { name: 'Your plan is in' })).toBeVisible();
  expect(
    page
      .getByRole('term')
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(['Tags']);
  expect(state().tags.map(({ name }) => name)).toEqual(['writing']);
});
