import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { from, windowParts } from '../../../test/support/windows';
import { windowHandlers } from './handlers';

beforeEach(() => stopTime());

test('a panel opens as it was left, hidden until there is something to see', () => {
  const panelBounds = { x: 30, y: 40, width: 700, height: 900 };
  const { main, newest } = windowParts({ panelBounds, prefs: { theme: 'latte', petName: ' Pip ' } });
  main.open('panel');
  const window = newest();
  expect(window.options).toMatchObject({
    title: 'Pip (Your personal Tovrin)',
    bounds: panelBounds,
    minimum: { width: 620, height: 768 },
    look: 'framed',
    background: '#eff1f5',
    content: { query: { mode: 'panel' } },
  });
  expect(window.visible).toBe(false);
  window.page.finishLoading();
  expect(window.visible).toBe(true);
});

test('a panel without a place is the desktop’s to centre, one from a screen that has gone is centred with a note', () => {
  const fresh = windowParts();
  expect(fresh.start().options.bounds).toEqual({ width: 620, height: 864 });
  expect(fresh.lines[0]).toBe('window mode=panel');

  const lost = windowParts({ panelBounds: { x: 5000, y: 0, width: 620, height: 864 } });
  expect(lost.start().bounds).toEqual({ x: 650, y: 88, width: 620, height: 864 });
  expect(lost.lines[0]).toBe('warn: window: its saved place is on no screen now, so it opens centred');
});

test('bounds are saved once the window rests, the companion’s without its strip', () => {
  const { start, settings } = windowParts();
  const panel = start();
  panel.drag({ x: 1 });
  vi.advanceTimersByTime(299);
  panel.drag({ x: 2 });
  vi.advanceTimersByTime(299);
  expect(settings.getSettings().panelBounds).toBeNull();
  vi.advanceTimersByTime(1);
  expect(settings.getSettings().panelBounds).toMatchObject({ x: 2 });

  panel.maximize();
  panel.drag({ x: 3 });
  vi.advanceTimersByTime(300);
  expect(settings.getSettings().panelBounds).toMatchObject({ x: 2 });

  start('companion').drag({ x: 7, y: 8 });
  panel.drag({ x: 4 });
  vi.advanceTimersByTime(300);
  expect(settings.getSettings().companionBounds).toEqual({ x: 7, y: 8, width: 360, height: 240 });
});

test('another mode is another window, and the old one no longer counts', () => {
  const { start, main, newest, settings, windows } = windowParts();
  const panel = start();
  main.switchMode('panel');
  expect(newest()).toBe(panel);

  main.switchMode('companion');
  const companion = newest();
  expect(settings.getSettings().mode).toBe('companion');
  expect(companion.options).toMatchObject({
    title: 'Tovrin Pop-out',
    look: 'floating',
    background: '#00000000',
    content: { query: { mode: 'companion', handoff: '1' } },
  });
  expect([panel.visible, panel.destroyed, windows.isMain(companion.page)]).toEqual([false, false, true]);
  panel.page.finishLoading();
  expect(panel.visible).toBe(false);
});

test('a window brought forward is restored, on a screen, shown and in front', () => {
  const { start, main, shell, lines } = windowParts();
  const window = start();
  window.drag({ x: 2500 });
  window.minimize();
  window.hide();
  main.bringForward();
  expect(window).toMatchObject({ minimized: false, visible: true, focused: true });
  expect(window.bounds).toEqual({ x: 650, y: 88, width: 620, height: 864 });
  expect(lines.at(-1)).toBe('warn: window: it was on no screen, moved onto the main one');

  shell.screens = [{ x: 0, y: 0, width: 600, height: 500 }];
  window.drag({ x: -900 });
  main.bringForward();
  expect(window.bounds).toEqual({ x: 0, y: 0, width: 600, height: 500 });
});

test('the page hears whether it can be seen, and when the user comes back', () => {
  const window = windowParts().start();
  window.minimize();
  window.restore();
  window.hide();
  window.show();
  window.maximize();
  window.unmaximize();
  expect(window.page.told).toEqual([
    ['window:shown-change', true],
    ['window:shown-change', false],
    ['system:wake', 'restore'],
    ['window:shown-change', true],
    ['window:shown-change', false],
    ['system:wake', 'show'],
    ['window:shown-change', true],
    ['window:maximized-change', true],
    ['window:maximized-change', false],
  ]);
});

test('only the web opens in the browser, and only where a page asked for a window', () => {
  const { start, shell } = windowParts();
  const { page } = start();
  page.leave('HTTPS://example.org/a', 'open');
  page.leave('https://example.org/b', 'navigate');
  page.leave('file:///etc/passwd', 'open');
  page.leave('smb://example.org', 'open');
  expect(shell.did).toEqual([['openInBrowser', 'HTTPS://example.org/a']]);
});

test('pages steer the window with sound numbers only, and not after they were replaced', () => {
  const parts = windowParts({ mode: 'companion' });
  const companion = parts.start();
  const handlers = windowHandlers({ ...parts, showWindow: () => {} });
  handlers.move([10.4, Number.NaN], from(companion));
  handlers.resize(['300', undefined], from(companion));
  handlers.setPopoutView(['grid'], from(companion));
  expect(companion.bounds).toEqual({ x: 1536, y: 380, width: 360, height: 280 });

  handlers.move([10.4, -20.5], from(companion));
  handlers.resize([100, 100], from(companion));
  expect(companion.bounds).toEqual({ x: 10, y: -20, width: 315, height: 250 });

  handlers.setMode(['full'], from(companion));
  handlers.setMode(['panel'], from(companion));
  const panel = parts.newest();
  expect(panel).not.toBe(companion);
  handlers.move([1, 1], from(companion));
  handlers.resize([300, 300], from(panel));
  expect(panel.bounds).toEqual({ x: 650, y: 88, width: 620, height: 864 });
  expect(handlers.isShown([], from(companion))).toBe(true);
});

test('resetting the size forgets what was saved', () => {
  const bounds = { x: 3, y: 4, width: 900, height: 900 };
  const parts = windowParts({ panelBounds: bounds, companionBounds: { ...bounds, height: 400 } });
  const panel = parts.start();
  panel.maximize();
  parts.main.resetBounds();
  expect(panel).toMatchObject({ maximized: false, bounds: { x: 650, y: 88, width: 620, height: 864 } });
  const companion = parts.start('companion');
  parts.main.resetBounds();
  expect(companion.bounds).toEqual({ x: 1536, y: 380, width: 360, height: 280 });
  expect(parts.settings.getSettings()).toMatchObject({ panelBounds: null, companionBounds: null });
});

test('a low display cuts the panel, which has its own height again on the next that holds it', () => {
  const desk = { x: 0, y: 0, width: 1920, height: 1040 };
  const laptop = { x: 0, y: 0, width: 1280, height: 672 };
  const { start, shell, settings, main } = windowParts();
  const saved = () => settings.getSettings().panelBounds;
  const pass = (ms: number) => vi.advanceTimersByTime(ms);
  shell.screens = [laptop];
  const first = start();
  expect(first.options).toMatchObject({ bounds: { width: 620, height: 672 }, minimum: { width: 620, height: 672 } });
  first.drag({ x: 50 });
  pass(300);
  expect(saved()).toEqual({ x: 50, y: 0, width: 620, height: 864 });

  const next = start();
  expect(next.bounds).toEqual({ x: 50, y: 0, width: 620, height: 672 });
  shell.screens = [desk];
  pass(1000);
  expect([next.bounds.height, next.limits.minimum?.height]).toEqual([864, 768]);
  next.drag({ y: 100, height: 900 });
  next.minimize();
  shell.screens = [laptop];
  pass(1000);
  expect([next.bounds.height, next.limits.minimum?.height]).toEqual([900, 672]);
  main.bringForward();
  pass(1000);
  expect(next.bounds).toEqual({ x: 50, y: 0, width: 620, height: 672 });
  shell.screens = [desk, { ...laptop, x: 1920 }];
  pass(1000);
  expect(next.bounds).toEqual({ x: 50, y: 100, width: 620, height: 900 });

  next.drag({ x: 2000 });
  main.resetBounds();
  expect(next.bounds.height).toBe(672);
  pass(300);
  expect(saved()?.height).toBe(864);
});

test('a panel keeps the height that its user gave it by hand, whatever has cut it meanwhile', () => {
  const desk = { x: 0, y: 0, width: 1920, height: 1040 };
  const laptop = { x: 0, y: 0, width: 1280, height: 672 };
  const { start, shell, settings, main } = windowParts();
  const panel = start();
  const rest = () => vi.advanceTimersByTime(1000);
  panel.drag({ x: 1500, y: 40, height: 960 });
  rest();
  panel.minimize();
  shell.screens = [laptop];
  rest();
  main.bringForward();
  expect(panel.bounds.height).toBe(672);
  panel.drag({ width: 700 });
  rest();
  expect(settings.getSettings().panelBounds).toMatchObject({ width: 700, height: 960 });
  shell.screens = [desk];
  // The system fits it too.
  panel.setBounds({ height: 800 });
  rest();
  expect(panel.bounds.height).toBe(960);
});

test('a panel is fitted soon after it was dropped on another display, and is the user’s to place there', () => {
  const { start, shell, settings } = windowParts();
  shell.screens = [
    { x: 0, y: 0, width: 1920, height: 1040 },
    { x: 1920, y: 0, width: 1280, height: 672 },
  ];
  const panel = start();
  const after = (change: () => void) => {
    change();
    vi.advanceTimersByTime(1000);
    return [panel.bounds.y, panel.bounds.height];
  };
  after(() => panel.drag({ y: 20, height: 960 }));
  panel.held = true;
  expect(after(() => panel.drag({ x: 2000 }))).toEqual([20, 960]);
  panel.held = false;
  expect(after(() => panel.drag({ x: 2001 }))).toEqual([0, 672]);

  expect(after(() => panel.drag({ y: 300 }))).toEqual([300, 672]);
  panel.minimize();
  expect(after(panel.restore)).toEqual([300, 672]);

  expect(after(() => panel.drag({ x: 100, y: 600 }))).toEqual([600, 672]);
  expect(after(() => panel.drag({ y: 200 }))).toEqual([80, 960]);
  // A tool that arranges windows: the user's hand, of which nobody tells.
  expect(after(() => panel.setBounds({ y: 0, height: 1040 }))).toEqual([0, 1040]);
  expect(settings.getSettings().panelBounds?.height).toBe(1040);
  expect(after(() => panel.drag({ x: 2000 }))).toEqual([0, 672]);
  expect(after(() => panel.drag({ x: 100 }))).toEqual([0, 1040]);
  expect(settings.getSettings().panelBounds?.height).toBe(1040);
});

test('soundscapes open in the panel: at once, or when the next one asks', () => {
  const parts = windowParts({ mode: 'companion' });
  const companion = parts.start();
  const showWindow = vi.fn();
  const handlers = windowHandlers({ ...parts, showWindow });
  handlers.openSoundscapes([], from(companion));
  const panel = parts.newest();
  expect(handlers.getMode([], from(panel))).toBe('panel');
  expect(handlers.consumePendingSoundscapes([], from(panel))).toBe(true);
  expect(handlers.consumePendingSoundscapes([], from(panel))).toBe(false);

  handlers.openSoundscapes([], from(panel));
  expect(panel.page.told).toEqual([['nav:open-soundscapes']]);
  expect(showWindow).toHaveBeenCalledTimes(2);
});
