/*
 * Shows a button that switches between the dark and the light theme through the store, with a sun
 * while it is light and a moon while it is dark. The new theme comes back through usePalette, so
 * the button keeps no state.
 */
import type { CSSProperties } from 'react';
import { flushSync } from 'react-dom';
import { useTovrin } from '../../store/index';
import { usePalette } from '../../usePalette';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';
import { reducedMotion } from '../kit/motion';

const GLYPH = {
  width: 16,
  height: 16,
  viewBox: '0 0 24 24',
  fill: 'none',
  stroke: 'currentColor',
  strokeWidth: 2,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
} as const;

const MoonGlyph = () => (
  <svg {...GLYPH} aria-hidden="true">
    <path d="M20 14.5A8.5 8.5 0 1 1 9.5 4a6.8 6.8 0 0 0 10.5 10.5z" />
  </svg>
);
const SunGlyph = () => (
  <svg {...GLYPH} aria-hidden="true">
    <circle cx="12" cy="12" r="4" />
    <path d="M12 3.5V5M12 19v1.5M3.5 12H5M19 12h1.5M6 6l1 1M17 17l1 1M6 18l1-1M17 7l1-1" />
  </svg>
);

/** From day to night, and back. */
export function ThemeToggle({ className, style }: { className?: string; style?: CSSProperties }) {
  const t = useT();
  const { light } = usePalette();
  // The browser takes its picture of the new page when the callback has returned. React may render
  // later than that, so flushSync forces the new theme into the page within the callback; with
  // reduced motion the theme changes without a transition.
  const turn = () => {
    const change = () => useTovrin.getState().setTheme(light ? 'tovrin' : 'tovrin-light');
    // The page of before fades over the new one.
    if (reducedMotion()) change();
    else document.startViewTransition(() => flushSync(change));
  };
  return (
    <IconButton label={t('onboard.themeToggle')} {...{ className, style }} onClick={turn}>
      {light ? <SunGlyph /> : <MoonGlyph />}
    </IconButton>
  );
}
