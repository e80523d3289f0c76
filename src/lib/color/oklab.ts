import { fromLinear, parseHexRgb, type Rgb, toHex, toLinear } from './rgb';

/** OKLab: a space in which mixing changes lightness and colour as the eye expects. */

/** Lightness, then green to red, then blue to yellow. */
type Oklab = [l: number, a: number, b: number];

function rgbToOklab(rgb: Rgb): Oklab {
  const [r, g, b] = rgb.map(toLinear) as Rgb;
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  return [
    0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s,
    0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s,
  ];
}

/** Light of each channel; outside 0 to 1 for colours that no screen can show. */
function oklabToLinearRgb([lightness, a, b]: Oklab): Rgb {
  const l = (lightness + 0.3963377774 * a + 0.2158037573 * b) ** 3;
  const m = (lightness - 0.1055613458 * a - 0.0638541728 * b) ** 3;
  const s = (lightness - 0.0894841775 * a - 1.291485548 * b) ** 3;
  return [
    4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s,
    -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s,
    -0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s,
  ];
}

const TOLERANCE = 0.0005;

const inGamut = (light: Rgb): boolean => light.every((v) => v >= -TOLERANCE && v <= 1 + TOLERANCE);

const BISECTIONS = 20;

const washes = new Map<string, string>();

/** A ground with so much of a colour in it, whose hue stays the colour's own. */
export function washInto(color: string, base: string, weight: number): string {
  const key = `${color}|${base}|${weight}`;
  const known = washes.get(key);
  if (known) return known;
  const [own, ground] = [parseHexRgb(color), parseHexRgb(base)];
  if (!own || !ground) return color;

  const [one, two] = [rgbToOklab(own), rgbToOklab(ground)];
  const mixed = (of: (lab: Oklab) => number) => of(one) * weight + of(two) * (1 - weight);
  const lightness = mixed(([l]) => l);
  const hue = Math.atan2(one[2], one[1]);
  const at = (chroma: number) => oklabToLinearRgb([lightness, chroma * Math.cos(hue), chroma * Math.sin(hue)]);

  let chroma = mixed(([, a, b]) => Math.hypot(a, b));
  if (!inGamut(at(chroma))) {
    let [low, high] = [0, chroma];
    for (let step = 0; step < BISECTIONS; step++) {
      const middle = (low + high) / 2;
      if (inGamut(at(middle))) low = middle;
      else high = middle;
    }
    chroma = low;
  }
  const wash = toHex(at(chroma).map(fromLinear) as Rgb);
  washes.set(key, wash);
  return wash;
}
