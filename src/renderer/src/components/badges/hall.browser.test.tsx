/*
 * Renders the hall, the badge dialog and the tile names in a real browser, because focus,
 * scrolling and font sizes depend on actual layout. A fake core answers for the achievements, and
 * the tests steer it through local variables that it reads at each call. Changing such a variable
 * shows nothing by itself: the store must change or a button must be pressed before the list is
 * read again. Assertions mostly poll, as the page follows a moment later.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ACHIEVEMENTS, type AchievementStatus } from '../../../../shared/progression/achievements';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { aView } from '../../testing/fixtures';
import { BadgeDetailDialog } from './BadgeDialog';
import { HallOfGloryView } from './HallOfGloryView';
import { TileName } from './TileName';

/**
 * Exact, since a part of a name would also match longer ones, and a locator must find a single
 * button.
 */
const named = (name: string) => page.getByRole('button', { name, exact: true });
const { keyboard } = userEvent;

/** The user has come so far with every badge. */
function coreWithBadges(current: () => number) {
  // The same number is held against each threshold, whatever the metric counts. Founder badges
  // stay locked, since no number earns them.
  const status = (badge: (typeof ACHIEVEMENTS)[number]): AchievementStatus => {
    const unlocked = badge.metric !== 'founder' && current() >= badge.threshold;
    return { ...badge, current: current(), unlocked, unlockedAt: unlocked ? '2026-03-05' : null };
  };
  // The list is built anew at each call, so a later read sees the new value of `current`.
  return fakeCore({ progression: { getAchievements: () => ACHIEVEMENTS.map(status) } });
}

test('the hall shows every badge; one that is earned meanwhile changes at once, also in its dialog', async () => {
  // One minute short of the badge that is followed below, whose goal is 2600.
  let current = 2599;
  coreWithBadges(() => current);
  await render(<HallOfGloryView onClose={() => {}} />);
  const earned = ACHIEVEMENTS.filter(({ threshold, metric }) => threshold < 2600 && metric !== 'founder').length;
  // Waiting for the count first ensures that the list has arrived, because the tiles in the next
  // step are counted once, without polling.
  await expect.element(page.getByText(`${earned} / ${ACHIEVEMENTS.length} earned`)).toBeVisible();
  expect(document.querySelectorAll('.badge-tile')).toHaveLength(ACHIEVEMENTS.length);

  const tile = named('Warming Up');
  await expect.element(tile).toHaveAccessibleDescription('43.2h / 43.3h');
  // Opening by keyboard from a focused tile lets the test check that focus moves into the dialog
  // and, after Escape, back to this tile.
  (tile.element() as HTMLElement).focus();
  await keyboard('{Enter}');
  const dialog = page.getByRole('dialog', { name: 'Warming Up' });
  await expect.element(dialog.getByText('43.2 of 43.3')).toBeVisible();
  await expect.element(named('Close').last()).toHaveFocus();

  current = 2600;
  // A new progression object in the store prompts the hall to read the list again. The open dialog
  // must follow without being reopened.
  useTovrin.setState({ progression: aView() });
  await expect.element(dialog.getByText('Achieved on March 5, 2026')).toBeVisible();
  await keyboard('{Escape}');
  await expect.element(tile).toHaveFocus();
  // The year is named once it is over.
  const year = new Date().getFullYear() === 2026 ? '' : ' 2026';
  await expect.element(tile).toHaveAccessibleDescription(`5 Mar${year}`);
});

test('the user is led to a badge; its category stays folded if it is, and says how such badges are earned', async () => {
  coreWithBadges(() => 0);
  const { rerender } = await render(<HallOfGloryView onClose={() => {}} scrollTo="cheers10" />);
  // Gives the label of the badge being pointed out, or undefined once none is marked.
  const shown = () => document.querySelector('.is-shown')?.getAttribute('aria-label');
  await vi.waitFor(() => expect(shown()).toBe('Standing Ovation'));
  await expect.element(named('Standing Ovation')).toBeInViewport();
  // The mark goes away by itself after a while, so this wait gets four seconds in place of the
  // default one.
  await vi.waitFor(() => expect(shown()).toBeUndefined(), 4000);

  const bond = named('Bond');
  await bond.click();
  await expect.element(bond).toHaveAttribute('aria-expanded', 'false');
  await expect.element(bond).toHaveAccessibleDescription(/^Days you opened Tovrin/);
  // The category was folded by the click above. Being led to a badge inside it marks that badge
  // but must not unfold it.
  await rerender(<HallOfGloryView onClose={() => {}} scrollTo="bond1" />);
  await vi.waitFor(() => expect(shown()).toBe('Hello, Tovrin'));
  await expect.element(bond).toHaveAttribute('aria-expanded', 'false');
});

test('a list that cannot be read can be asked for again, and no count is shown without it', async () => {
  let fails = true;
  fakeCore({
    progression: {
      getAchievements() {
        if (fails) throw new Error('not now');
        return ACHIEVEMENTS.map((badge) => ({ ...badge, current: 0, unlocked: false, unlockedAt: null }));
      },
    },
  });
  await render(<HallOfGloryView onClose={() => {}} />);
  await expect.element(named('Try again')).toBeVisible();
  await expect.element(page.getByText('earned')).not.toBeInTheDocument();
  // Must come before the click, which triggers the next read.
  fails = false;
  await named('Try again').click();
  await expect.element(page.getByText(`0 / ${ACHIEVEMENTS.length} earned`)).toBeVisible();
});

test('a badge of somebody else is shown inside their profile, without the day', async () => {
  fakeCore();
  // For the user's own badge this stamp would read "Achieved on March 5, 2026". Finding "Earned"
  // therefore shows that the profile mode holds the day back.
  const view = { id: 'streak1', unlocked: true, unlockedAt: '2026-03-05', current: null, mode: 'profile' as const };
  await render(<BadgeDetailDialog view={view} mode="layer" onClose={() => {}} />);
  const dialog = page.getByRole('dialog', { name: 'Three in a Row' });
  await expect.element(dialog.getByText('Earned')).toBeVisible();
  await expect.element(dialog.getByText(/^Your longest run of days/)).toBeVisible();
});

test('a name is as large as its tile allows, also when that changes', async () => {
  fakeCore();
  // Each name gets a box of its own with a fixed width, the only thing that varies between
  // renders.
  const tile = (width: number, ...names: string[]) => (
    <>
      {names.map((name) => (
        <div key={name} className="flex flex-col" style={{ width, height: 60 }}>
          <TileName name={name} />
        </div>
      ))}
    </>
  );
  const names = ['Steady Going', 'Three words that wrap often', 'Donaudampfschifffahrtsgesellschaft'];
  const { rerender } = await render(tile(70, ...names));
  const sizes = () => names.map((name) => getComputedStyle(page.getByText(name).element()).fontSize);
  await vi.waitFor(() => expect(sizes()).toEqual(['12px', '11px', '10px']));
  // Wider tiles bring all names back to 12px, so the size has to be sought from the largest again
  // and not only reduced.
  await rerender(tile(400, ...names));
  await vi.waitFor(() => expect(sizes()).toEqual(['12px', '12px', '12px']));

  // A part of a pixel counts: the last letter would stand in a line of its own.
  const text = document.createRange();
  // A range measures the text itself, with fractions of a pixel, while its box is as wide as the
  // tile. At this point the name stands at 12px, so a tile 0.2px narrower must push it down to
  // 11px.
  text.selectNodeContents(page.getByText(names[2] ?? '').element());
  const { width } = text.getBoundingClientRect();
  await rerender(tile(width - 0.2, ...names));
  await vi.waitFor(() => expect(sizes()).toEqual(['12px', '12px', '11px']));

  // The browser would rather part a Japanese word than let it stand out.
  const long = '47都道府県めぐり';
  // The language is set on the parent because the browser's rules for breaking lines depend on it.
  await rerender(<div lang="ja">{tile(86, long)}</div>);
  await vi.waitFor(() => expect(getComputedStyle(page.getByText(long).element()).fontSize).toBe('10px'));
});
