/**
 * Soft paints for stars. Each colour gets its own once for the whole page, in a drawing that nobody sees; every sky uses
 * them.
 */

const SVG = 'http://www.w3.org/2000/svg';

type Stop = readonly [offset: number, opacity: number];

const PAINTS = {
  /** A star: full, with a soft edge. */
  star: [
    [0, 1],
    [0.5, 1],
    [0.72, 0.7],
    [1, 0],
  ],
  /** The light that it throws on the air close by. */
  halo: [
    [0, 0.38],
    [0.3, 0.18],
    [0.6, 0.05],
    [1, 0],
  ],
  /** And far away. */
  air: [
    [0, 0.42],
    [0.25, 0.25],
    [0.55, 0.08],
    [1, 0],
  ],
} satisfies Record<string, readonly Stop[]>;

/** Far from its star every light leans towards the violet of the night, or yellow and green would turn to mud. */
const farOff = (color: string) => `color-mix(in oklab, ${color} 36%, #6a5cff)`;

let defs: Element | undefined;
const known = new Map<string, string>();

function place(): Element {
  if (defs?.isConnected) return defs;
  known.clear();
  const svg = document.createElementNS(SVG, 'svg');
  svg.setAttribute('aria-hidden', 'true');
  svg.setAttribute('style', 'position: absolute; width: 0; height: 0');
  defs = document.createElementNS(SVG, 'defs');
  svg.append(defs);
  document.body.append(svg);
  return defs;
}

/** The paint for a circle of this colour. */
export function paint(kind: keyof typeof PAINTS, color: string): string {
  const at = place();
  const key = `${kind} ${color}`;
  let id = known.get(key);
  if (!id) {
    // Numbered: a colour is any text that another program of the account may have written.
    id = `night-${kind}-${known.size}`;
    known.set(key, id);
    const gradient = document.createElementNS(SVG, 'radialGradient');
    gradient.id = id;
    for (const [offset, opacity] of PAINTS[kind]) {
      const stop = document.createElementNS(SVG, 'stop');
      stop.setAttribute('offset', `${offset}`);
      stop.setAttribute('stop-color', kind === 'air' ? farOff(color) : color);
      stop.setAttribute('stop-opacity', `${opacity}`);
      gradient.append(stop);
    }
    at.append(gradient);
  }
  return `url(#${id})`;
}
