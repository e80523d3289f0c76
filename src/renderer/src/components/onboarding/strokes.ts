/**
 * Six strokes of a brush, as masks: they are filled with the accent of the theme. Each is the body of the stroke, the
 * hairs that ran dry beside it, and a wet end.
 */
const DRAWN = [
  ['M2 9C24 4 70 3 117 6C120 8 118 12 114 12C72 9 34 12 5 14C1 13 0 11 2 9z', 'M14 9.5C46 6.5 84 6.5 108 8.5'],
  ['M1 7C30 8 76 5 118 4C120 7 119 10 116 11C80 11 36 14 4 13C0 11 0 8 1 7z', 'M8 10.5C40 11 78 8.5 112 7'],
  ['M3 11C28 6 64 7 90 5L118 7C119 10 117 12 112 12C76 11 40 13 6 15C2 14 1 12 3 11z', 'M22 11C50 8.5 80 8.5 104 8.5'],
  ['M1 6C36 3 80 6 119 5C120 9 117 11 112 11C78 13 30 11 5 12C1 11 0 8 1 6z', 'M12 8.5C48 7 76 9.5 106 8'],
  ['M4 8C40 9 70 4 116 6C120 7 119 11 115 12C84 10 44 15 7 14C2 13 1 9 4 8z', 'M16 11.5C48 12 80 7.5 110 9'],
  ['M2 10C22 7 58 5 117 8C119 10 118 13 113 13C80 12 28 13 4 15C0 14 0 11 2 10z', 'M10 12C44 9.5 82 9.5 108 10.5'],
] as const;

const pictureOf = ([body, hairs]: readonly [body: string, hairs: string]): string => {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 17" preserveAspectRatio="none"><path d="${body}" opacity=".38"/><path d="${hairs}" fill="none" stroke="#000" stroke-width="1.6" stroke-linecap="round" opacity=".3"/></svg>`;
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}")`;
};

export const STROKES: readonly string[] = DRAWN.map(pictureOf);
