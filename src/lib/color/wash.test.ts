/*
 * Checks that coloured rows and chips stay legible. Fixed palettes pin exact colours for one dark
 * and one light theme, and texts that are no colour must fall back quietly. The last test reads
 * the real themes from the style sheet and measures each ink against the grounds it stands on,
 * over a spread of row colours.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { ownInkOn, type ThemePalette } from './ink';
import { contrastRatio, srgbOver, toneOf } from './rgb';
import { chipOn, rowBase, rowGrounds, washStyle } from './wash';

const DARK: ThemePalette = { light: false, white: '#ffffff', canvas: '#131427', accent: '#7c83ff' };
const LIGHT: ThemePalette = { light: true, white: '#23244d', canvas: '#f6f5ff', accent: '#5a61e0' };

test('a row takes some of its colour, and its inks follow', () => {
  expect(rowBase(DARK)).toBe('#1f2032');
  expect(rowGrounds('#7c83ff', DARK)).toEqual(['#343862', '#3e426a']);
  // Spaces and capitals do not matter: the ground is the one that `#7c83ff` gets above.
  expect(washStyle(' #7C83FF ', DARK)).toMatchObject({
    backgroundColor: '#343862',
    '--wash-ink': '#b1b3c3',
    '--wash-stroke': '#9093aa',
    '--wash-veil': '#616485',
    '--wash-accent-stroke': '#8188ff',
  });
  // The full 0.15 holds here: 0.15 × 255 rounds to 38, which is `26` in hex.
  expect(chipOn('#7c83ff', '#7c83ff', 0.15, rowGrounds('#7c83ff', DARK), DARK)).toMatchObject({
    tint: '#7c83ff26',
    hover: 'rgb(255 255 255 / 0.08)',
    ink: '#d5d7ff',
  });

  expect(rowBase(LIGHT)).toBe('#e3e2ef');
  expect(rowGrounds('#7c83ff', LIGHT)).toEqual(['#c2c9f6', '#cbd1f7']);
  expect(washStyle('#7c83ff', LIGHT)).toMatchObject({
    '--wash-ink': '#4e517b',
    '--wash-stroke': '#686c96',
    '--wash-ink-pill': '#3e406a',
    '--wash-veil': '#a6abd2',
    '--wash-ink-veil': '#33355d',
    '--wash-accent-stroke': '#5960dd',
  });
  // Its title could not be read on as much black as other colours give.
  expect(washStyle('#000000', LIGHT)?.backgroundColor).toBe('#aea3a6');
});

test('what is no colour changes nothing', () => {
  expect(washStyle('', DARK)).toBeUndefined();
  expect(rowGrounds(undefined, DARK)[0]).toBe(rowBase(DARK));
  // Four digits are no colour, so the ground comes back unchanged.
  expect(srgbOver('#abcd', 0.5, '#123456')).toBe('#123456');
  expect(contrastRatio('red', '#ffffff')).toBe(1);
  // Without a readable colour the strength starts at 0, which ends the search on its first pass.
  expect(chipOn('red', '#7c83ff', 0.2, rowGrounds(undefined, DARK), DARK).tint).toBe('transparent');
  // `#888` has a luminance of about 0.25, between the limits 0.12 and 0.3, so it has no tone.
  expect(['#000', '#fff', '#888', 'red'].map(toneOf)).toEqual(['dark', 'light', null, null]);
});

/** The palettes as the style sheet has them. */
function themes(): [string, ThemePalette][] {
  const styles = readFileSync(new URL('../../renderer/src/styles/tokens.css', import.meta.url), 'utf8');
  // Neither part may contain a brace, so a rule nested in another block is matched by its own
  // selector.
  const rules = [...styles.matchAll(/([^{}]+)\{([^{}]*)\}/g)].map(([, selector = '', body = '']) => ({
    selector,
    body,
  }));
  // A theme may be named in several selectors; the set keeps it once.
  const ids = new Set([...styles.matchAll(/data-theme="([^"]+)"/g)].map(([, id = '']) => id));
  return [...ids].map((id) => {
    // The bodies of all rules that name the theme are read as one text.
    const own = rules
      .filter(({ selector }) => selector.includes(`"${id}"`))
      .map(({ body }) => body)
      .join('');
    // Takes the first declaration with six lower-case digits, or an empty string if there is none.
    const color = (name: string) => own.match(new RegExp(`--color-${name}: (#[\\da-f]{6})`))?.[1] ?? '';
    const light = own.includes('color-scheme: light');
    return [id, { light, white: color('white'), canvas: color('canvas'), accent: color('teal-400') }];
  });
}

/** Every hue, strong and pale and dark, and greys. */
const COLORS = ['f00', 'fa0', 'ff0', '8f0', '0f8', '0ff', '08f', '00f', 'a0f', 'f0a', 'fcc', 'cfc', 'ccf', '400', '040']
  .concat('004', 'fff', '888', '000')
  .map((digits) => `#${digits}`);

test.each(themes())('%s: whatever colour a row has, all that stands on it can be read', (_, palette) => {
  // Compares the palette with itself except for `white` and `accent`, which must have been found
  // in the style sheet.
  expect(palette).toEqual({ ...palette, white: expect.stringMatching(/^#/), accent: expect.stringMatching(/^#/) });
  // The ground with the least contrast decides. A missing ink becomes an empty string, whose
  // contrast is 1, so it fails the check instead of slipping through.
  const worst = (ink: string | undefined, grounds: readonly string[]) =>
    Math.min(...grounds.map((ground) => contrastRatio(ink ?? '', ground)));
  const weak = COLORS.flatMap((color) => {
    const style = washStyle(color, palette);
    const grounds = rowGrounds(color, palette);
    const veil = [style?.['--wash-veil'] ?? ''];
    const chip = chipOn(color, color, palette.light ? 0.2 : 0.15, grounds, palette);
    // The tint is `#rrggbbaa` even for a short colour such as `#f00`, so its alpha starts at
    // position 7: `26` is 38 / 255, about 0.149. This rebuilds the chip's ground as it is shown,
    // rounding included.
    const chipGrounds = grounds.map((ground) => srgbOver(color, Number.parseInt(chip.tint.slice(7), 16) / 255, ground));
    // The limits are 4.5 and 3, just under the 4.6 and 3.1 that the inks are solved for, which
    // leaves room for rounding to whole channels.
    const checks: [string, number, number][] = [
      ['title', worst(palette.white, grounds), 4.5],
      ['text', worst(style?.['--wash-ink'], grounds), 4.5],
      ['line', worst(style?.['--wash-stroke'], grounds), 3],
      ['accent', worst(style?.['--wash-accent-stroke'], grounds), 3],
      ['text under the pointer', worst(style?.['--wash-ink-veil'], veil), 4.5],
      ['line under the pointer', worst(style?.['--wash-stroke-veil'], veil), 3],
      ['chip', worst(chip.ink, [...chipGrounds, chip.hoverOn]), 4.5],
      ['priority', worst(ownInkOn('#facc15', grounds, palette, 3.1), grounds), 3],
    ];
    return checks.filter(([, contrast, least]) => contrast < least).map((check) => [color, ...check]);
  });
  // Failures are gathered first, so one run names each weak colour with its check, contrast and
  // limit.
  expect(weak).toEqual([]);
});
