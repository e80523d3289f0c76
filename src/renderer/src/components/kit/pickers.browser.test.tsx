/*
 * Works the pickers in a browser as a user would, by press, keyboard, typing and drag. Most stand
 * under a parent that logs each answer and hands it back as the next value, so every step goes on
 * from what the last one left and the steps of a test cannot be reordered. The checks read the
 * log, the focus and the accessible state. Tags and projects are put straight into the store; the
 * hour format and, where needed, the clock are replaced, so that results don't hang on the
 * machine.
 */
import { useState } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../../test/support/time';
import type { Day } from '../../../../shared/days';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { TimesOfDay } from '../templates/TimesOfDay';
import { Calendar } from './Calendar';
import { ColorField } from './ColorField';
import { EntityEditDialog } from './EntityEditDialog';
import { LeaveRangePicker } from './LeaveRangePicker';
import { ProjectPicker } from './ProjectPicker';
import { TagPicker } from './TagPicker';
import { TaskColorPicker } from './TaskColorPicker';
import { TimeWheelInline } from './TimeWheelInline';

/**
 * Exact, because otherwise `April 1` would also find April 10 to 19.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const { keyboard } = userEvent;

/** Holds what a picker answers, as its screen would. */
function Held<Value>({ first, log, children }: HeldProps<Value>) {
  // `first` counts on mounting only; after that the value is whatever was answered last.
  const [value, setValue] = useState(first);
  return children(value, (next) => {
    log(next);
    setValue(next);
  });
}

interface HeldProps<Value> {
  first: Value;
  log: (value: Value) => void;
  children: (value: Value, onChange: (value: Value) => void) => React.ReactNode;
}

test('tags are chosen and made in one dialog; a name that is there already makes no second tag', async () => {
  fakeCore();
  useTovrin.setState({ tags: [{ id: 'w', name: 'work', color: '#38bdf8' }] });
  const log = vi.fn();
  await render(
    <Held first={['gone']} log={log}>
      {(tagIds, onChange) => <TagPicker tagIds={tagIds} onChange={onChange} />}
    </Held>,
  );
  await button('tag').click();
  const field = page.getByPlaceholder('New tag…');
  // Spaces around the name and its case don't count: this finds `work` and chooses it under its id
  // `w`.
  await field.fill('  Work ');
  await keyboard('{Enter}');
  // A tag that is not in the library may come back: it stays chosen.
  expect(log.mock.lastCall).toEqual([['gone', 'w']]);
  // The tag is chosen already, so naming it again neither adds it twice nor takes it out. A blank
  // name does nothing either, and the log stays at one call.
  await field.fill('WORK');
  await keyboard('{Enter}');
  await field.fill(' ');
  await keyboard('{Enter}');
  expect(log).toHaveBeenCalledTimes(1);
  await field.fill('reading');
  await keyboard('{Enter}');
  // The id of a new tag is not known beforehand, so it is read from the store.
  const [, made] = useTovrin.getState().tags;
  expect(made?.name).toBe('reading');
  expect(log.mock.lastCall).toEqual([['gone', 'w', made?.id]]);
  // Pressing a chosen tag takes it out; the others keep their order.
  await page.getByRole('dialog').getByRole('button', { name: 'work' }).click();
  expect(log.mock.lastCall).toEqual([['gone', made?.id]]);
  // No more are kept.
  useTovrin.setState({ tags: Array.from({ length: 200 }, (_, at) => ({ id: `${at}`, name: `${at}`, color: '#fff' })) });
  await expect.element(field).not.toBeInTheDocument();
});

test('a task is in the default project, under its name, until another is chosen', async () => {
  useTovrin.setState({
    projects: [
      { id: 'default', name: 'Default' },
      { id: 's', name: 'School', archived: true },
    ],
  });
  const log = vi.fn();
  await render(
    <Held<string | undefined> first="unknown" log={log}>
      {(projectId, onChange) => <ProjectPicker projectId={projectId} onChange={onChange} />}
    </Held>,
  );
  await button('Default').click();
  const dialog = page.getByRole('dialog');
  // The id `unknown` belongs to no project. The button falls back to the default's name, but the
  // dialog marks nothing as chosen.
  expect(dialog.element().querySelector('[aria-pressed="true"]')).toBeNull();
  // An archived project is still offered, and its button says so in its name.
  await dialog.getByRole('button', { name: 'School Archived' }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(button('School')).toBeVisible();
  expect(log.mock.calls).toEqual([['s']]);
});

test('a colour is chosen from those offered, or typed', async () => {
  const log = vi.fn();
  await render(
    <Held<string | undefined> first={undefined} log={log}>
      {(value, onChange) => <ColorField value={value} onChange={onChange} />}
    </Held>,
  );
  const type = async (channel: string, text: string) => {
    await page.getByLabelText(channel, { exact: true }).fill(text);
    return log.mock.lastCall?.[0];
  };
  // With no value yet, the other two channels come from the colour that the field starts with: 83
  // and ff.
  expect(await type('r', '0')).toBe('#0083ff');
  // 300 is held at 255, which is ff.
  expect(await type('g', '300')).toBe('#00ffff');
  // The minus sign is dropped and the 5 stays; it does not become 0.
  expect(await type('b', '-5')).toBe('#00ff05');
  // An emptied channel counts as 0, but the field must stay empty: the 7 typed next has to read
  // `7`, not `07`.
  expect(await type('b', '')).toBe('#00ff00');
  await keyboard('7');
  await expect.element(page.getByLabelText('b', { exact: true })).toHaveProperty('value', '7');
  await button('#fbbf24').click();
  await expect.element(button('#fbbf24')).toHaveAttribute('aria-pressed', 'true');
  const hue = document.querySelector('.color-hue') as HTMLElement;
  // A third of the way along is hue 120, green. In #fbbf24 the largest channel is fb and the
  // smallest 24; with the same saturation and brightness, green takes fb and the other two 24. The
  // last digit is left open, as the press may be a fraction of a pixel off.
  await userEvent.click(hue, { position: { x: hue.clientWidth / 3, y: 5 } });
  expect(log.mock.lastCall?.[0]).toMatch(/^#24fb2\d$/);
});

test('a tag is renamed with Enter and may lose its colour; leaving the dialog changes nothing', async () => {
  const onSave = vi.fn();
  const onClose = vi.fn();
  await render(<EntityEditDialog isProject={false} name="work" color="#38bdf8" onSave={onSave} onClose={onClose} />);
  await expect.element(page.getByRole('textbox')).toHaveFocus();
  await button('Task colour').click();
  await button('No colour').click();
  await page.getByRole('textbox').fill(' Work');
  await keyboard('{Enter}');
  await expect.poll(() => onClose.mock.calls.length).toBe(1);
  // The name arrives as typed, with its space. Choosing no colour did not save by itself: there is
  // one call, made by Enter, and the old colour is gone from it.
  expect(onSave.mock.calls).toEqual([[{ name: ' Work', color: undefined }]]);
});

/**
 * Makes the wheels show 12 or 24 hours whatever the system prefers. It is called before rendering,
 * and the answer holds nothing but `hour12`.
 */
const inHours = (hour12: boolean) => {
  const options = { hour12 } as Intl.ResolvedDateTimeFormatOptions;
  vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue(options);
};

test('a time is chosen on wheels, by keyboard, press and drag', async () => {
  inHours(true);
  const log = vi.fn();
  await render(
    <Held first="00:30" log={log}>
      {(value, onChange) => <TimeWheelInline value={value} onChange={onChange} />}
    </Held>,
  );
  const column = (name: string) => page.getByRole('listbox', { name, exact: true });
  const chosen = () =>
    [...document.querySelectorAll('.wheel [aria-selected="true"]')].map((option) => option.textContent).join(' ');
  // Half past midnight is 12 30 AM on a twelve-hour wheel; the same wheels with PM give 12:30.
  expect(chosen()).toBe('12 30 AM');
  await column('AM/PM').getByRole('option', { name: 'PM' }).click();
  expect(log.mock.lastCall).toEqual(['12:30']);
  (column('Minute').element() as HTMLElement).focus();
  // End goes to 59, and the arrow after it stays there: the wheel does not run round to 00.
  await keyboard('{End}{ArrowDown}');
  expect(log.mock.lastCall).toEqual(['12:59']);
  // A page is five items: from 59 to 54.
  await keyboard('{PageUp}');
  expect(chosen()).toBe('12 54 PM');
  // Three items of 34 px, dragged down: the click that ends it chooses nothing.
  await expect.poll(() => column('Hour').element().scrollTop).toBe(0);
  // The pointer goes from 140 to 38, which is 102 px or 3 × 34. The hours move on from 12 over 1
  // and 2 to 3, and as PM stays, that is 15:54.
  await userEvent.dragAndDrop(column('Hour'), column('Hour'), {
    sourcePosition: { x: 20, y: 140 },
    targetPosition: { x: 20, y: 38 },
    steps: 8,
  } as never);
  await expect.poll(() => log.mock.lastCall).toEqual(['15:54']);
  expect(chosen()).toBe('3 54 PM');
});

test('a wheel that is slow to arrive keeps the time that was chosen', async () => {
  stopTime();
  // Registered at once, so the real clock comes back even if a check fails.
  onTestFinished(() => void vi.useRealTimers());
  inHours(false);
  const log = vi.fn();
  await render(
    <Held first="07:10" log={log}>
      {(value, onChange) => <TimeWheelInline value={value} onChange={onChange} />}
    </Held>,
  );
  // It has not got anywhere yet.
  vi.spyOn(Element.prototype, 'scrollTo').mockImplementation(() => {});
  const minutes = page.getByRole('listbox', { name: 'Minute' }).element();
  // The minutes begin at 0, so the place in the list is the minute itself.
  (minutes.children[45] as HTMLElement).click();
  await expect.element(page.getByRole('option', { name: '45', selected: true })).toBeInTheDocument();
  // The wheel still stands where it was, since `scrollTo` does nothing now. Taking the time from
  // its position would bring back the old minute.
  minutes.dispatchEvent(new Event('scroll'));
  // Gives whatever waits for the wheel to settle time to run; even then there must be no second
  // answer.
  vi.advanceTimersByTime(1000);
  expect(log.mock.calls).toEqual([['07:45']]);
});

/** They are stored in order and without doubles. */
function StoredTimes({ log }: { log: (times: string[]) => void }) {
  const [times, setTimes] = useState(['08:00', '09:00', '12:00']);
  // Times have two digits for the hour, so sorting them as text puts them in order.
  const keep = (next: string[]) => {
    const stored = [...new Set(next)].sort();
    log(stored);
    setTimes(stored);
  };
  return <TimesOfDay times={times} onChange={keep} />;
}

test('the times of a recurring task keep their places while their user is at them', async () => {
  inHours(false);
  const log = vi.fn();
  await render(<StoredTimes log={log} />);
  const time = (at: number) => page.getByRole('listitem').nth(at);
  await time(0).getByRole('button').first().click();
  await expect.element(page.getByRole('listbox', { name: 'Hour' })).toHaveFocus();
  // The first row goes from 08:00 over 09:00 to 10:00. On the way it equals the second row, and
  // the stored list has one time fewer for a moment; the row at 09:00 must survive that.
  await keyboard('{ArrowDown}{ArrowDown}{Escape}');
  await expect.element(time(0).getByRole('button').first()).toHaveFocus();
  expect(log.mock.lastCall).toEqual([['09:00', '10:00', '12:00']]);
  // The second row on the screen is still 09:00, although the stored list has 10:00 in that place.
  // Removing by stored position would take away the wrong time.
  await time(1).getByRole('button', { name: 'Remove time' }).click();
  expect(log.mock.lastCall).toEqual([['10:00', '12:00']]);
});

/**
 * Opens on January 2026, with days to choose from the 10th on. Years from 2024 are listed, but
 * only 2026 opens. Days are compared as text, which works as they are written year first. Closing
 * goes into the same log as the picks.
 */
function Days({ log }: { log: (what: Day | 'closed') => void }) {
  const [month, setMonth] = useState({ year: 2026, month: 0 });
  return (
    <Calendar
      label="From"
      month={month}
      onMonth={setMonth}
      start="2026-01-31"
      years={[2024, 2026]}
      canPick={(day) => day >= '2026-01-10'}
      canOpenMonth={({ year }) => year === 2026}
      canOpenYear={(year) => year === 2026}
      onPick={log}
      onClose={() => log('closed')}
    />
  );
}

test('a calendar is walked through by keyboard: its days, its months, its years', async () => {
  const log = vi.fn();
  await render(<Days log={log} />);
  const title = (text: string) => button(`${text} (jump to another month or year)`);
  (document.querySelector('.calendar-cell[tabindex="0"]') as HTMLElement).focus();
  // One day past 31 January lies in the next month, so the calendar turns the page and the focus
  // goes along.
  await keyboard('{ArrowRight}');
  await expect.element(title('February 2026')).toBeVisible();
  await expect.element(button('February 1')).toHaveFocus();
  await keyboard('{PageUp}{Enter}');
  // The first of January cannot be chosen, but the way leads over it.
  await expect.element(button('January 1')).toHaveFocus();
  expect(log).not.toHaveBeenCalled();
  // Two weeks on from the 1st is the 15th, the first day here that may be chosen.
  await keyboard('{ArrowDown}{ArrowDown}{Enter}');
  expect(log.mock.calls).toEqual([['2026-01-15']]);
  await title('January 2026').click();
  // From January there is no way left within the year, so the focus stays. A row has three months,
  // so down leads to April.
  await keyboard('{ArrowLeft}{ArrowDown}{Enter}');
  await expect.element(button('April 1')).toHaveFocus();
  await title('April 2026').click();
  await title('2026').click();
  // 2025 is listed but does not open, so Enter does nothing. The two Escapes go back from years to
  // months and from months to days, without closing.
  await keyboard('{ArrowLeft}{Enter}{Escape}{Escape}');
  expect(log).toHaveBeenCalledTimes(1);
  await keyboard('{Escape}');
  expect(log.mock.lastCall).toEqual(['closed']);
});

test('a range is chosen on two calendars, of which the left one is always the earlier', async () => {
  onTestFinished(() => void vi.useRealTimers());
  // Only the date is fixed. Timers stay real, as the waiting checks need them.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-04T10:00:00') });
  const log = vi.fn();
  await render(
    <Held first={{ from: '', to: '' }} log={log}>
      {(range, onChange) => (
        <LeaveRangePicker
          {...range}
          first="2026-03-04"
          last="2027-03-04"
          blocked={[{ from: '2026-03-20', to: '2026-03-22' }]}
          fromLabel="Starts"
          toLabel="Ends"
          onChange={(patch) => onChange({ ...range, ...patch })}
        />
      )}
    </Held>,
  );
  // Shortens `March 2026` to `March 26`. A title that is only a year has no space before it and
  // stays whole, as in `2027` below.
  const shown = () =>
    [...document.querySelectorAll('.calendar-title')].map((title) => title.textContent?.replace(/ 20/, ' ')).join(', ');
  expect(shown()).toBe('March 26, April 26');
  await expect.element(button('March 20')).toHaveAccessibleDescription('Already time off');
  await button('March 10').click();
  // Days that are taken are never part of it.
  await expect.element(button('April 2').first()).toHaveAttribute('aria-disabled', 'true');
  // One week on from the 10th is the 17th. The days between are marked while the end is still
  // being looked for, before Enter settles it.
  await keyboard('{ArrowDown}');
  await expect.element(button('March 12')).toHaveClass(/is-within/);
  await keyboard('{Enter}');
  expect(log.mock.lastCall).toEqual([{ from: '2026-03-10', to: '2026-03-17' }]);

  // This moves the left calendar from March to May. The right one stood at April and is pushed on
  // to June, so it stays the later one.
  await button('next month').first().click();
  await button('next month').first().click();
  expect(shown()).toBe('May 26, June 26');
  await button('May 2026 (jump to another month or year)').click();
  await keyboard('{PageDown}');
  expect(shown()).toBe('2027, June 26');
  // The last day allowed is 4 March 2027, so March can only be on the right; on the left, February
  // is the latest.
  await expect.element(button('Mar')).toHaveAttribute('aria-disabled', 'true');
  await button('Feb').click();
  // The last month is always on the right.
  expect(shown()).toBe('February 27, March 27');
  // A week before 1 February is 25 January. The range was complete, so this pick starts a new one
  // and empties its end.
  await keyboard('{ArrowUp}{Enter}');
  expect(log.mock.lastCall).toEqual([{ from: '2027-01-25', to: '' }]);
  await button('clear').click();
  expect(log.mock.lastCall).toEqual([{ from: '', to: '' }]);
});

test('a colour is one that is offered, any other, or none', async () => {
  const log = vi.fn();
  await render(
    <Held<string | undefined> first="#FBBF24" log={log}>
      {(color, onChange) => <TaskColorPicker color={color} onChange={onChange} swatches={['#fbbf24', '#38bdf8']} />}
    </Held>,
  );
  const open = button('Task colour');
  await open.click();
  // The value came in capitals and the swatch is in small letters; they count as the same colour.
  await expect.element(button('#fbbf24')).toHaveAttribute('aria-pressed', 'true');
  await button('#38bdf8').click();
  // A swatch closes the choice, so it has to be opened again. After a colour of one's own it stays
  // open, and the next press needs no reopening.
  await open.click();
  await page.getByLabelText('Custom').fill('#123456');
  await expect.element(button('#38bdf8')).toHaveAttribute('aria-pressed', 'false');
  await button('No colour').click();
  await open.click();
  // With no colour chosen the field still shows one to start from, and showing it is no answer:
  // the log has just the three choices.
  await expect.element(page.getByLabelText('Custom')).toHaveValue('#7c83ff');
  expect(log.mock.calls).toEqual([['#38bdf8'], ['#123456'], [undefined]]);
});
