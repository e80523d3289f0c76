/*
 * Checks in a browser how pages and their bars answer to scrolling, how a page lies among others,
 * and how an image stands in until it has loaded. Scroll positions are set by script and the
 * result is read from computed styles, class names or an output element. Much of it comes later
 * than the step that causes it, so those checks wait or poll. Within a test the order counts,
 * since each scroll is judged against the position before it.
 */
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { muchLater } from '../../testing/later';
import { ModalShell, PageAnimContext } from './ModalShell';
import { SkeletonImage } from './Skeleton';
import { isReflowClamp, useBottomBarCollapse } from './useBottomBarCollapse';

// The bar height is set on the root element, which no unmounting clears; it would shorten the
// pages of later tests.
afterEach(() => document.documentElement.removeAttribute('style'));

// A clamp is a move up that ends exactly at the lowest possible position. In the first row that is
// 500 - 100 = 400, reached from 500. The third row ends at 400 too, but comes from 300 and so
// moves down; the fourth moves up but stops at 300, short of the end.
test.each([
  ['the content became shorter', { prevTop: 500, scrollTop: 400, clientHeight: 100, scrollHeight: 500 }, true],
  ['nothing is left to scroll', { prevTop: 50, scrollTop: 0, clientHeight: 100, scrollHeight: 100 }, true],
  ['the user scrolls to the end', { prevTop: 300, scrollTop: 400, clientHeight: 100, scrollHeight: 500 }, false],
  ['the user scrolls back', { prevTop: 500, scrollTop: 300, clientHeight: 100, scrollHeight: 500 }, false],
])('%s: a clamp, or not', (_, step, clamp) => {
  expect(isReflowClamp(step)).toBe(clamp);
});

interface BarsProps {
  resetKey?: string;
  settleMs?: number;
  height?: number;
  ignored?: boolean;
}

/**
 * The list is 200 px high, so the usual 1000 px of content leave 800 to scroll. `undefined`
 * instead of false keeps the attribute off the element altogether.
 */
function Bars({ resetKey = 'today', settleMs, height = 1000, ignored }: BarsProps) {
  const collapsed = useBottomBarCollapse(resetKey, settleMs);
  return (
    <>
      <output>{collapsed ? 'tucked' : 'there'}</output>
      <div className="list" style={{ height: 200, overflow: 'auto' }} data-collapse-ignore={ignored || undefined}>
        <div style={{ height }} />
      </div>
    </>
  );
}

/**
 * The listener is there before the move, as the event comes once only. Each call has to change the
 * position: without a change there is no scroll event, and the wait would not end.
 */
const scrollTo = async (top: number) => {
  const list = document.querySelector('.list') as HTMLElement;
  const heard = new Promise((resolve) => list.addEventListener('scroll', resolve, { once: true }));
  list.scrollTop = top;
  await heard;
  await muchLater();
};

const bars = page.getByRole('status');

test('the bars make room for who reads on, and come back with a look up', async () => {
  const { rerender } = await render(<Bars />);
  const after = async (top: number, state: string) => {
    await scrollTo(top);
    await expect.element(bars).toHaveTextContent(state);
  };
  // Two steps of 6 px leave the bars alone; the 7 px from 12 to 19 tuck them away, and 7 px back
  // bring them up.
  await after(6, 'there');
  await after(12, 'there');
  await after(19, 'tucked');
  await after(12, 'there');
  await after(100, 'tucked');
  // Another key brings the bars back with no scrolling at all: the list still stands at 100.
  await rerender(<Bars resetKey="tomorrow" />);
  await expect.element(bars).toHaveTextContent('there');
  // With a settling time of a minute, the 50 px back from 200 to 150 come too early to count.
  // Reaching the top counts regardless.
  await rerender(<Bars settleMs={60_000} />);
  await after(200, 'tucked');
  await after(150, 'tucked');
  await after(0, 'there');
});

test('short lists, and those of menus, leave the bars alone', async () => {
  // Only 240 - 200 = 40 px can be scrolled here, so this goes right to the end.
  const { rerender } = await render(<Bars height={240} />);
  await scrollTo(40);
  await rerender(<Bars ignored />);
  await scrollTo(400);
  await expect.element(bars).toHaveTextContent('there');
});

const style = (selector: string) => getComputedStyle(document.querySelector(selector) as Element);

test('a fixed page ends above the bottom bars; its header goes while the user reads on', async () => {
  document.documentElement.style.setProperty('--music-bar-h', '62px');
  // Without an opening animation the box can be measured at once.
  const shell = (height: number) => (
    <PageAnimContext value={{ anim: null }}>
      <ModalShell position="fixed" z={40} stickyHeader onBack={() => {}}>
        <h1 style={{ height: 60 }}>History</h1>
        <div style={{ height }} />
      </ModalShell>
    </PageAnimContext>
  );
  const { rerender } = await render(shell(4000));
  const box = document.querySelector('.page') as HTMLElement;
  expect(box.getBoundingClientRect().bottom).toBe(window.innerHeight - 62);
  expect([style('.page').top, style('.page').zIndex]).toEqual(['48px', '40']);
  expect(style('.page-scroller').clipPath).toBe('inset(80px 0px 0px)');
  const scroller = document.querySelector('.page-scroller') as HTMLElement;
  scroller.scrollTop = 300;
  await expect.poll(() => box.className).toContain('is-tucked');
  scroller.scrollTop = 280;
  await expect.poll(() => box.className).not.toContain('is-tucked');
  expect(style('.page-pinned').transform).toBe('none');
  // Nobody could scroll it back up.
  scroller.scrollTop = 400;
  await expect.poll(() => box.className).toContain('is-tucked');
  // With 10 px of content instead of 4000 the browser pulls the position back to 0. No scrolling
  // up is possible any more, so the header must return by itself.
  await rerender(shell(10));
  await expect.poll(() => box.className).not.toContain('is-tucked');
});

test('a page that gives way lies beneath the next and fades', async () => {
  await render(
    <PageAnimContext value={{ anim: null, below: true, fade: true }}>
      <ModalShell z={40}>Growth</ModalShell>
    </PageAnimContext>,
  );
  // Lying below takes the page from the 40 it asked for down to 20.
  expect(style('.page').zIndex).toBe('20');
  await expect.poll(() => style('.page').opacity).toBe('0');
});

const PIXEL = 'data:image/gif;base64,R0lGODlhAQABAIAAAP///wAAACH5BAEAAAAALAAAAAABAAEAAAICRAEAOw==';

test('an image shimmers until it is there, and what fails makes room for something else', async () => {
  const shimmers = () => document.querySelectorAll('[data-skeleton]:not(.is-still)').length;
  const { rerender } = await render(<SkeletonImage src={undefined} pending />);
  expect(shimmers()).toBe(1);
  await rerender(<SkeletonImage src={PIXEL} />);
  await expect.poll(shimmers).toBe(0);
  await expect.element(page.elementLocator(document.querySelector('img') as Element)).toBeVisible();
  // This address holds no image, so loading fails and the fallback takes the place of picture and
  // shimmer.
  await rerender(<SkeletonImage src="data:," fallback={<p>No picture</p>} />);
  await expect.element(page.getByText('No picture')).toBeVisible();
  expect(shimmers()).toBe(0);
});
