/*
 * Tries rows that are dragged, moved by keys, unfolded and deleted, in a real browser, since
 * places, focus and glides are what is checked. List joins useOrder and useLeaving over one state
 * of ids: a finished move or a finished fade sets the ids, and the drawn rows are read back from
 * the page. Two smaller components hold the removal hooks alone, so that leaving the page and
 * failing requests can be tried without a list.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { FoldCard } from './FoldCard';
import { Grip } from './Grip';
import { useFadeThenRemove, useLeaving } from './useLeaving';
import { useOrder } from './useOrder';

const { keyboard } = userEvent;

const TITLES = ['Essay', 'Reading', 'Laundry', 'Run'];

interface ListProps {
  titles?: readonly string[];
  done?: readonly string[];
  onDraw?: () => void;
}

function List({ titles = TITLES, done = [], onDraw }: ListProps) {
  const [ids, setIds] = useState(titles);
  const [open, setOpen] = useState<string>();
  // The place is looked up in the old list, before the row is taken out. Essay dropped on Laundry
  // goes to index 2 of Reading, Laundry, Run and so lands after it, while a row from below lands
  // before the one it is dropped on.
  const order = useOrder(
    ids,
    (id, over) => setIds((ids) => ids.filter((one) => one !== id).toSpliced(ids.indexOf(over), 0, id)),
    (id) => done.includes(id),
  );
  // The id leaves the state only when the hook calls back; until then the row is drawn with
  // is-leaving.
  const { leaving, leave } = useLeaving((id) => setIds((ids) => ids.filter((one) => one !== id)));
  onDraw?.();
  return (
    <ul className="rows">
      {ids.map((id) => (
        <FoldCard
          key={id}
          ref={order.row(id)}
          title={id}
          open={open === id}
          onToggle={() => setOpen(open === id ? undefined : id)}
          className={leaving.has(id) ? 'is-leaving' : ''}
          lead={<Grip {...order.grip} />}
          end={
            <button type="button" onClick={() => leave(id)}>
              Delete {id}
            </button>
          }
        >
          Steps of {id}
        </FoldCard>
      ))}
    </ul>
  );
}

const rows = () => [...document.querySelectorAll('.rows > li')] as HTMLElement[];
const titles = () => rows().map((row) => row.querySelector('.task-fold')?.getAttribute('aria-label'));
const gripOf = (title: string) =>
  page.getByRole('listitem').filter({ hasText: title }).getByRole('button', { name: 'Drag to reorder' });
/** Notes which rows glide from now on. */
const watchGlides = () => {
  const animate = vi.spyOn(Element.prototype, 'animate');
  return () => animate.mock.contexts.map((row) => titles()[rows().indexOf(row as HTMLElement)]);
};

test('a row is dragged past its neighbours, and the list is drawn once, when it is let go', async () => {
  const onDraw = vi.fn();
  await render(<List onDraw={onDraw} />);
  const drawn = onDraw.mock.calls.length;
  const inTheMiddle: string[] = [];
  const watch = new MutationObserver((changes) => {
    for (const { attributeName } of changes) if (attributeName) inTheMiddle.push(attributeName);
  });
  watch.observe(rows()[0]?.parentElement as Element, { attributes: true, subtree: true });
  await userEvent.dragAndDrop(gripOf('Essay'), gripOf('Laundry'), { steps: 12 } as never);
  watch.disconnect();
  await expect.poll(titles).toEqual(['Reading', 'Laundry', 'Essay', 'Run']);
  // The one draw more is the one that sets the new order; the drag itself moves rows by style and
  // data-order alone.
  expect(onDraw.mock.calls.length).toBe(drawn + 1);
  expect(new Set(inTheMiddle)).toEqual(new Set(['style', 'data-order']));
  // Neither may be left behind, or the rows would be shifted from their new places.
  expect(rows().filter((row) => row.style.transform || row.dataset.order)).toEqual([]);
});

test('a held row stays under the pointer while what is above the list folds away', async () => {
  await render(<List />);
  const list = rows()[0]?.parentElement as HTMLElement;
  list.style.marginTop = '40px';
  const grip = gripOf('Essay');
  await userEvent.hover(grip);
  const top = () => rows()[0]?.getBoundingClientRect().top ?? 0;
  const before = top();
  // React listens at the root, so an event that did not bubble would miss its handlers.
  const point = (type: string, clientY: number) =>
    grip.element().dispatchEvent(new PointerEvent(type, { pointerId: 1, clientY, bubbles: true }));
  point('pointerdown', 100);
  point('pointermove', 170);
  await expect.poll(top).toBe(before + 70);
  list.style.marginTop = '0';
  // The list has gone up by 40 px, so the row has to be shifted by 110 to stay where the pointer
  // holds it.
  await expect.poll(top).toBe(before + 70);
  point('pointerup', 170);
  await expect.poll(titles).toEqual(['Reading', 'Laundry', 'Essay', 'Run']);
});

test('rows change places only within their group', async () => {
  await render(<List done={['Laundry', 'Run']} />);
  // Run belongs to the other group, so Essay goes no further than the end of its own.
  await userEvent.dragAndDrop(gripOf('Essay'), gripOf('Run'), { steps: 12 } as never);
  await expect.poll(titles).toEqual(['Reading', 'Essay', 'Laundry', 'Run']);
  await userEvent.dragAndDrop(gripOf('Run'), gripOf('Reading'), { steps: 12 } as never);
  await expect.poll(titles).toEqual(['Reading', 'Essay', 'Run', 'Laundry']);
});

test('the arrow keys move a row, the focus stays on it, and it says where it went', async () => {
  await render(<List />);
  (gripOf('Essay').element() as HTMLElement).focus();
  // The first key finds the row at the top already and changes nothing; the other two take it to
  // the third place.
  await keyboard('{ArrowUp}{ArrowDown}{ArrowDown}');
  expect(titles()).toEqual(['Reading', 'Laundry', 'Essay', 'Run']);
  await expect.element(page.getByRole('status')).toHaveTextContent('Moved to 3 of 4');
  await expect.element(gripOf('Essay')).toHaveFocus();
  await keyboard('{Home}');
  expect(titles()[0]).toBe('Essay');
});

test('a deleted row fades, the rest glides up, and the keyboard stays in the list', async () => {
  await render(<List />);
  const glides = watchGlides();
  (page.getByRole('button', { name: 'Delete Reading' }).element() as HTMLElement).focus();
  await keyboard('{Enter}');
  await expect.poll(titles).toEqual(['Essay', 'Laundry', 'Run']);
  // Essay stood above the gap and has no way to go.
  expect(glides()).toEqual(['Laundry', 'Run']);
  // Laundry has taken the place of the row that held the focus.
  expect(document.activeElement?.closest('li')).toBe(rows()[1]);
});

test('what is above a list may grow without its rows gliding', async () => {
  const { rerender } = await render(
    <div>
      <List key="list" />
    </div>,
  );
  const glides = watchGlides();
  // The key lets React keep the same list although a paragraph now comes before it; a new list
  // would have no old places to glide from.
  await rerender(
    <div>
      <p>A notice</p>
      <List key="list" />
    </div>,
  );
  expect(glides()).toEqual([]);
});

test('a row unfolds wherever it is clicked, but for what is pressed on it', async () => {
  await render(<List />);
  const body = page.getByText('Steps of Essay');
  await expect.element(body).not.toBeInTheDocument();
  await page.getByText('Essay', { exact: true }).click();
  await expect.element(body).toBeVisible();
  await gripOf('Essay').click();
  const fold = page.getByRole('button', { name: 'Essay', exact: true });
  await expect.element(fold).toHaveAttribute('aria-expanded', 'true');
  await fold.click();
  await expect.element(fold).toHaveAttribute('aria-expanded', 'false');
});

/**
 * Does not look at what is leaving, so its button can be pressed again during the fade.
 */
function Leaving({ onRemove }: { onRemove: (id: string) => void }) {
  const { leave } = useLeaving(onRemove);
  return (
    <button type="button" onClick={() => leave('a')}>
      Delete
    </button>
  );
}

test('a row whose page is left while it fades is deleted all the same, and once', async () => {
  const onRemove = vi.fn();
  const { unmount } = await render(<Leaving onRemove={onRemove} />);
  const button = page.getByRole('button').element() as HTMLElement;
  button.click();
  button.click();
  await unmount();
  expect(onRemove.mock.calls).toEqual([['a']]);
});

interface FriendsProps {
  setBusy: (busy: boolean) => void;
  use: (hook: ReturnType<typeof useFadeThenRemove>) => void;
}

/**
 * Hands out what the hook returns on each draw, so the test has its newest state and can call it
 * from outside.
 */
function Friends({ setBusy, use }: FriendsProps) {
  use(useFadeThenRemove(setBusy));
  return null;
}

test('a row that the service keeps comes back; one that it deletes stays out of sight until it is gone', async () => {
  const busy: boolean[] = [];
  const failed = vi.fn();
  let hook: ReturnType<typeof useFadeThenRemove> | undefined;
  const use = (now: typeof hook) => {
    hook = now;
  };
  await render(<Friends setBusy={(now) => busy.push(now)} use={use} />);
  const removing = () => [...(hook?.removing ?? [])];
  const done = () => Promise.resolve();
  let fail: (error: Error) => void = () => {};
  // Stays open until fail is called, which fixes the order of the two errors: the failing list
  // first, then the failing deletion.
  const slow = () =>
    new Promise((_, reject) => {
      fail = reject;
    });
  hook?.fadeThenRemove('kept', slow, done, failed);
  // The deletion succeeds and only the step after it fails, so the row must not come back.
  hook?.fadeThenRemove('gone', done, () => Promise.reject(new Error('no list')), failed);
  await expect.poll(() => failed.mock.calls.length).toBe(1);
  expect(removing()).toEqual(['kept', 'gone']);
  fail(new Error('offline'));
  await expect.poll(removing).toEqual(['gone']);
  expect(failed.mock.calls.map(([error]) => error.message)).toEqual(['no list', 'offline']);
  expect(busy.at(-1)).toBe(false);
  // Told that only kept is still there, the hook can forget gone.
  hook?.prune(['kept']);
  await expect.poll(removing).toEqual([]);
});
