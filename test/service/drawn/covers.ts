/** The discs of the soundscapes: 40 × 40, one ground, one thing in cream. */
const cream = '#fff4dc';
/**
 * `more` is put into the tag as written, for attributes such as an opacity. Round caps and joins
 * give even very short lines a soft end, and `fill="none"` keeps open curves from being filled.
 */
const stroke = (d: string, width = 2.4, color = cream, more = '') =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;
/**
 * Without a colour the shape is cream, like the strokes.
 */
const fill = (d: string, color = cream, more = '') => `<path d="${d}" fill="${color}" ${more}/>`;
/** Noise by its spectrum: how loud it is from low to high. */
const spectrum = (...heights: number[]) =>
  stroke(heights.map((h, i) => `M${10 + i * 5} ${20 - h}v${2 * h}`).join(''), 2.8);
/**
 * Ground colour first, then the markup laid over it, where later shapes cover earlier ones. The
 * noises differ only in their bars: bar `i` stands at x 10 + 5i and reaches `h` above and below y
 * 20. For brown, the first height of 10 runs from y 10 to 30, while the last, 0.4, runs from 19.6
 * to 20.4 and looks like a dot because of its round caps. Five heights fill x 10 to 30, the middle
 * of the disc.
 */
const COVERS: Record<string, readonly [ground: string, thing: string]> = {
  tent: [
    '#2f6470',
    fill('M20 14L30 29H10z', '#ffb661') +
      fill('M20 14L23 29H17z') +
      stroke('M11 9l-1.5 4M20 6l-1 3M30 10l-1.5 4', 1.6, '#a9d2d4'),
  ],
  creek: [
    '#43877f',
    stroke('M8 16q4-4 8 0t8 0t8 0') +
      stroke('M8 22q4-4 8 0t8 0t8 0', 2.4, cream, 'opacity=".75"') +
      stroke('M8 28q4-4 8 0t8 0t8 0', 2.4, cream, 'opacity=".45"'),
  ],
  sea: [
    '#4f7fae',
    '<circle cx="15" cy="15" r="4.5" fill="#ffd48c"/>' +
      fill('M0 28Q8 20 16 25T40 22V40H0z') +
      fill('M0 33Q12 27 22 31T40 29V40H0z', '#9fc3de'),
  ],
  pane: [
    '#5c6296',
    '<rect x="11" y="9" width="18" height="22" rx="3" fill="#2d3568"/>' +
      stroke('M20 9v22M11 20h18', 1.8) +
      stroke('M15 13v2.5M25 15v2.5M24.5 24v2.5M15.500 25v2', 1.7, '#9fb6ea'),
  ],
  fire: [
    '#7d4048',
    fill('M20 8C22 14 29 17 28 24A8 8 0 0 1 12 24C12 20 15 19 15.500 15C18 16 20 13 20 8z', '#ffa657') +
      fill('M20 19C21 22 24 23 23.500 26.500A3.600 3.600 0 0 1 16.500 26.500C16.500 24 19.500 23 20 19z') +
      stroke('M11 33h18', 2.2, '#d99a7c'),
  ],
  train: [
    '#36437f',
    '<circle cx="29" cy="11" r="3" fill="#fff4dc"/>' +
      fill('M0 18H26Q33 18 35 28H0z', '#7583c9') +
      '<g fill="#ffd786"><rect x="4" y="21" width="5" height="4" rx="1.200"/><rect x="12" y="21" width="5" height="4" rx="1.200"/><rect x="20" y="21" width="5" height="4" rx="1.200"/></g>',
  ],
  cafe: [
    '#9a6248',
    fill('M11 18h15v6a5 5 0 0 1-5 5h-5a5 5 0 0 1-5-5z') +
      stroke('M26 20q4 0 4 2.500t-4.500 3', 2) +
      stroke('M16 14q-1.500-2 0-4M21 14q-1.500-2 0-4', 1.7, cream, 'opacity=".6"'),
  ],
  night: [
    '#2c3966',
    fill('M24 9A9 9 0 1 0 31 21A8 8 0 0 1 24 9z', '#ffe6ab') +
      stroke('M10 34q0-5-2-7M14 35q0-5 1.500-8M19 35q0-4-1-6', 1.8, '#7fa894'),
  ],
  wind: ['#6b9476', fill('M11 28C10 17 18 11 30 11C30 23 23 30 11 28z') + stroke('M9 31L22 18', 1.8, '#6b9476')],
  piano: [
    '#4a4268',
    '<rect x="9" y="12" width="22" height="16" rx="2.500" fill="#fff4dc"/>' +
      fill('M13 12h3v9h-3zM18.500 12h3v9h-3zM24 12h3v9h-3z', '#4a4268'),
  ],
  white: ['#7f889e', spectrum(6, 6, 6, 6, 6)],
  pink: ['#b06a84', spectrum(9, 7.5, 6, 4.5, 3)],
  brown: ['#7b5a49', spectrum(10, 6, 3.5, 1.5, 0.4)],
  ears: [
    '#5c5db3',
    '<circle cx="16" cy="20" r="7.500" fill="none" stroke="#fff4dc" stroke-width="2.200"/><circle cx="24" cy="20" r="7.500" fill="none" stroke="#ffc9a3" stroke-width="2.200"/>',
  ],
};

/** As a data address: pages load nothing over plain http. */
export function cover(key: string): string {
  // An unknown key still gives a picture: a plain grey ground with nothing on it.
  const [ground, thing] = COVERS[key] ?? ['#7f889e', ''];
  // The faint white circle lies between ground and thing, so it lightens only the ground. Drawn in
  // 40 units and shown at 160 pixels, one unit is 4 pixels.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40" width="160" height="160"><rect width="40" height="40" fill="${ground}"/><circle cx="12" cy="8" r="20" fill="#fff" opacity=".09"/>${thing}</svg>`;
  // Base64 spares escaping; a bare `#` from a colour would otherwise begin the fragment of the
  // address.
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`;
}
