/*
 * Runs the tag and project pages in a browser against a fake core, and checks what the user sees
 * and at times the store behind it. Each test begins with open, which answers the core's calls
 * from the fixtures, waits for the templates and renders one view beside the toasts and the right
 * click handler. The expected counts follow from TEMPLATES and PAST, so a change there touches
 * several tests. Many key presses rely on the focus that the step before left behind.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { catalog as english } from '../../../../i18n/en/index';
import { translator } from '../../../../i18n/translate';
import type { Project, Tag } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { aStep, aTask, aTemplate } from '../../testing/fixtures';
import { openPage } from '../../testing/openPage';
import { RightClickBack } from '../global/RightClickBack';
import { ToastHost } from '../kit/ToastHost';
import { ProjectsView, TagsView } from './LibraryView';

const { keyboard } = userEvent;
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * The heading of the archived section is a list item too; asking for the edit button leaves it
 * out.
 */
const rows = page.getByRole('listitem').filter({ has: named('Edit name and colour') });
const row = (name: string) => rows.filter({ has: named(name) });
const names = () => rows.elements().map((entry) => entry.querySelector('.entry-open')?.textContent);
const state = useTovrin.getState;

const PROJECTS: Project[] = [
  { id: 'default', name: 'Default' },
  { id: 'school', name: 'School', color: '#38bdf8' },
  { id: 'home', name: 'Home' },
  { id: 'choir', name: 'Choir', archived: true },
];
const TAGS: Tag[] = ['deep', 'easy', 'phone'].map((name) => ({ id: name, name, color: '#2dd4bf' }));
/**
 * School has 2 of these, Essay and Biology. Plants belongs to a project that is in no list, so it
 * adds to no row and Default stays at 0. Biology has deep both on itself and on its step, and
 * counts once for it.
 */
const TEMPLATES = [
  aTemplate('Essay', { projectId: 'school' }),
  // Its steps hide its own tag.
  aTemplate('Biology', { projectId: 'school', tags: ['deep'], chunks: [{ title: 'Read', tags: ['easy', 'deep'] }] }),
  aTemplate('Plants', { projectId: 'gone', tags: ['phone'], chunks: [{ title: 'Water' }] }),
];
/**
 * Call names no project and counts for Default. Draft has deep on two steps and counts once.
 */
const PAST = [
  aTask('Call', { tags: ['phone'] }),
  aTask('Draft', { projectId: 'school', chunks: [aStep('One', { tags: ['deep'] }), aStep('Two', { tags: ['deep'] })] }),
];

/**
 * core is read at each call and not copied, so a test can let the core answer again after the page
 * is open.
 */
async function open(view: 'tags' | 'projects', { tags = TAGS, core = { refuses: false } } = {}) {
  // Local to each call, so a task added in one test is not there in the next.
  let templates = TEMPLATES;
  const fake = await openPage([], {
    answers: {
      projects: {
        list() {
          if (core.refuses) throw new Error('not now');
          return PROJECTS;
        },
        saveLibrary: () => ({ written: 0, dropped: 0 }),
      },
      tags: { list: () => tags, saveLibrary: () => ({ written: 0, dropped: 0 }) },
      templates: {
        list: () => templates,
        setAll: (all) => all,
        add(template) {
          templates = [...templates, template];
          return templates;
        },
      },
      history: {
        list() {
          if (core.refuses) throw new Error('not now');
          return [{ date: '2026-03-03', tasks: PAST, freeFocusSeconds: 0 }];
        },
      },
    },
  });
  // The store has to hold the templates before the view is drawn, or the first counts would be
  // those of an empty list.
  await vi.waitFor(() => expect(state().templates).toHaveLength(TEMPLATES.length));
  const onClose = vi.fn();
  await render(
    <>
      {view === 'tags' ? <TagsView onClose={onClose} /> : <ProjectsView onClose={onClose} />}
      <RightClickBack />
      <ToastHost />
    </>,
  );
  return { ...fake, onClose };
}

test('projects are added, archived and deleted with the keyboard, and say how much is in them', async () => {
  await open('projects');
  // The text for screen readers and the visible badge follow each other without a space: "2
  // recurring · 1 in history" and then "2 · 1".
  await expect.element(row('School')).toHaveTextContent('2 recurring · 1 in history2 · 1');
  await expect.element(row('Default')).toHaveTextContent('0 recurring · 1 in history0 · 1default');
  // Its name and the edit button: the default project can be neither archived nor deleted.
  await expect.element(row('Default').getByRole('button')).toHaveLength(2);

  await page.getByPlaceholder('New project…').click();
  // The first name differs from School in case and spaces alone and adds nothing; the second is
  // added without its spaces. The field keeps the keyboard in between.
  await keyboard(' sCHOOL {Enter}  Garden {Enter}');
  await expect.poll(names).toEqual(['Default', 'School', 'Home', 'Garden', 'Choir']);
  (row('School').getByRole('button', { name: 'Archive project' }).element() as HTMLElement).focus();
  await keyboard('{Enter}');
  // School comes before Choir, which was archived earlier, because the section follows the store's
  // order.
  await expect.poll(names).toEqual(['Default', 'Home', 'Garden', 'School', 'Choir']);
  await expect.element(page.getByText('Archived (2)')).toBeVisible();
  // Essay and Biology are archived along with School; Plants belongs elsewhere.
  expect(state().templates.map(({ archived = false }) => archived)).toEqual([true, true, false]);
  await expect.element(page.getByText('Archived School and its recurring tasks.')).toBeVisible();

  // Only one is asked about at a time, and the answer that loses nothing comes first.
  await row('Garden').getByRole('button', { name: 'Delete' }).click();
  (row('Home').getByRole('button', { name: 'Delete' }).element() as HTMLElement).focus();
  await keyboard('{Enter}');
  await expect.element(named('Cancel')).toHaveFocus();
  // Garden was asked about first, so a single Cancel shows that its question was taken back.
  await expect.element(named('Cancel')).toHaveLength(1);
  await expect.element(page.getByText('erases its focus time from your charts')).toBeVisible();
  await keyboard('{Enter}');
  await expect.element(row('Home').getByRole('button', { name: 'Delete' })).toHaveFocus();
  // Enter asks again and puts the focus on Cancel, Shift+Tab goes back to the delete button before
  // it, and the last Enter deletes.
  await keyboard('{Enter}{Shift>}{Tab}{/Shift}{Enter}');
  await expect.poll(names).toEqual(['Default', 'Garden', 'School', 'Choir']);
  // Home is gone, so the focus moves on to the name in the row that followed it.
  await expect.element(named('Garden')).toHaveFocus();
  await row('School').getByRole('button', { name: 'Unarchive project' }).click();
  await expect.element(page.getByText('Its recurring tasks stay archived until you start them.')).toBeVisible();
});

test('a tag counts what carries it, once; its page lists what shows it, and adds to that', async () => {
  const { onClose } = await open('tags');
  // In order: deep has Biology and Draft, easy has Biology and nothing past, phone has Plants and
  // Call.
  await expect
    .poll(() => rows.elements().map((entry) => entry.querySelector('b')?.parentElement?.textContent))
    .toEqual(['1 · 1', '1 · 0', '1 · 1']);
  await row('phone').getByText('phone').click();
  await expect.element(page.getByRole('heading', { name: 'Tag: phone' })).toBeVisible();
  // The badge counts Plants for its own tag, yet the page does not list it, as its step does not
  // carry the tag.
  await expect.element(page.getByText('No recurring tasks for this tag yet.')).toBeVisible();
  await page.getByPlaceholder('Add a recurring task with this tag…').click();
  await keyboard('Ring Grandma{Enter}');
  await expect.element(page.getByText('Added "Ring Grandma" to this project')).toBeVisible();
  await expect.element(named('Ring Grandma')).toBeVisible();
  expect(state().templates.at(-1)).toMatchObject({ tags: ['phone'], projectId: 'default' });

  await page.getByRole('tab', { name: 'History' }).click();
  await expect
    .element(page.getByRole('region', { name: 'Tag: phone' }).getByRole('button', { name: 'Find a day' }))
    .toBeVisible();
  // The rows of the list use the same label, so the last match is taken to reach the button of the
  // page.
  await named('Edit name and colour').last().click();
  await keyboard('{ControlOrMeta>}a{/ControlOrMeta}on the phone{Enter}');
  await expect.element(page.getByRole('heading', { name: 'Tag: on the phone' })).toBeVisible();
  // Escape is for menus and dialogs; a right click leads back to the list.
  await keyboard('{Escape}');
  await expect.element(page.getByRole('heading', { name: 'Tag: on the phone' })).toBeVisible();
  await page.getByRole('heading', { name: 'Tag: on the phone' }).click({ button: 'right' });
  // Plants and Ring Grandma are the 2, Call is the 1. The row has the new name, as the counts go
  // by the id.
  await expect.element(row('on the phone')).toHaveTextContent('2 · 1');
  await expect.element(named('on the phone')).toHaveFocus();
  // The right click closed the page of the tag and not the list beneath it.
  expect(onClose).not.toHaveBeenCalled();
});

test('the page of a project that another device deletes closes, and what is added meanwhile is in the default one', async () => {
  await open('projects');
  await row('School').getByText('School').click();
  const field = page.getByPlaceholder('Add a recurring task in this project…');
  await field.fill('Revise');
  // Taking the project out of the store stands in for the deletion by another device.
  useTovrin.setState(({ projects }) => ({ projects: projects.filter(({ id }) => id !== 'school') }));
  // The page may have closed by now, so the field is looked up without waiting and focused only if
  // it is still there.
  (field.query() as HTMLElement | null)?.focus();
  await keyboard('{Enter}');
  await expect.element(page.getByRole('heading', { name: 'Project:' })).not.toBeInTheDocument();
  await expect.poll(names).toEqual(['Default', 'Home', 'Choir']);
  // Revise was added when School was already gone, and counts for the default project.
  await expect.element(row('Default')).toHaveTextContent('1 recurring');
});

test('the default project is edited under the name that it has in the language, and keeps following it', async () => {
  await open('projects');
  // Only this one name is translated; the other texts fall back to English, so the English labels
  // below still match.
  useTovrin.setState({ t: translator('de', { 'projects.default': 'Standard' }, english) });
  await row('Standard').getByRole('button', { name: 'Edit name and colour' }).click();
  await expect.element(page.getByRole('textbox', { name: 'Edit project' })).toHaveValue('Standard');
  await keyboard('{Enter}');
  await expect.element(row('Standard')).toBeVisible();
  // Saving the translated name unchanged must not write it to the store, or the project would no
  // longer follow the language.
  expect(state().projects[0]).toMatchObject({ id: 'default', name: 'Default' });
});

test('a full list takes no more', async () => {
  // One short of the cap of 200, so a single new tag fills the list.
  const many = Array.from({ length: 199 }, (_, at) => ({ id: `${at}`, name: `Tag ${at}`, color: '#2dd4bf' }));
  await open('tags', { tags: many });
  await page.getByPlaceholder('New tag…').click();
  await keyboard('Last{Enter}');
  await expect.element(page.getByPlaceholder('New tag…')).not.toBeInTheDocument();
  expect(state().tags).toHaveLength(200);
});

test('what cannot be read says so, and is asked for again', async () => {
  const core = { refuses: true };
  await open('projects', { core });
  await expect.element(named('Try again')).toBeVisible();
  core.refuses = false;
  await named('Try again').click();
  // Trying again reads the lists but not the past, so the visible badge ends after the recurring
  // count.
  await expect.element(row('School')).toHaveTextContent('2 recurring · 0 in history2');
  await expect.element(named('Try again')).not.toBeInTheDocument();
});
