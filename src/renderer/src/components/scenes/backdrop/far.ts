import { type BackdropPalette, hsla } from './palettes';
import type { Size } from './particles';

/** What the lights of a sky shine on. */
export interface Ground {
  /** From the top down. */
  colors: readonly string[];
  /** How strong all lights on it are. */
  strength: number;
}

/** Of the glow, and of the rings that swell out of it. */
export interface Middle {
  x: number;
  y: number;
  /** To the farthest corner. */
  reach: number;
}

/** Where the colours of the ground stand, as shares of its height. The last stands a little above its end. */
const STOPS = [0, 0.28, 0.56];
const FOOT = 32;
/** Only the heart of the glow swells, this share of its reach, and in steps too small to see. */
const HEART = 0.25;
const SWELLS = 12;
/** All of it is so soft that it is painted this much smaller, and stretched. */
const SMALL = 1 / 8;

const newPen = () => new OffscreenCanvas(1, 1).getContext('2d', { alpha: false }) as OffscreenCanvasRenderingContext2D;

/** The far end of a sky: its ground with the glow on it. They hardly change, and are painted anew only where they do. */
export function createFar() {
  const [soft, pen] = [newPen(), newPen()];
  let box: Size = { w: 1, h: 1 };
  let ground = pen.createLinearGradient(0, 0, 0, 1);
  let strength = 1;
  /** As it is painted. */
  let shown: { palette: BackdropPalette; swell: number } | undefined;

  return {
    canvas: pen.canvas,
    /** The ground alone. */
    ground: () => ground,
    /** The ground ends at that height, and the canvas there or below. */
    fit(size: Size, scale: number, { colors, strength: given }: Ground, height: number) {
      box = size;
      for (const [on, part] of [
        [soft, SMALL],
        [pen, scale],
      ] as const) {
        on.canvas.width = Math.ceil(box.w * part);
        on.canvas.height = Math.ceil(box.h * part);
        on.scale(on.canvas.width / box.w, on.canvas.height / box.h);
      }
      ground = pen.createLinearGradient(0, 0, 0, height);
      const foot = Math.max(0, 1 - FOOT / height);
      for (const [at, color] of colors.entries()) ground.addColorStop(Math.min(foot, STOPS[at] ?? foot), color);
      strength = given;
      shown = undefined;
    },
    /** The pulse goes from 0 to 1. */
    paint(palette: BackdropPalette, { x, y, reach }: Middle, pulse: number) {
      const swell = Math.round(SWELLS * (0.5 - 0.5 * Math.cos(2 * Math.PI * pulse))) / SWELLS;
      const isKnown = palette === shown?.palette;
      if (isKnown && swell === shown?.swell) return;
      shown = { palette, swell };
      const { glowH, glowS, glowL, glowA } = palette;
      const glow = soft.createRadialGradient(x, y, 0, x, y, reach);
      const shine = (at: number, s: number, l: number, a: number) =>
        glow.addColorStop(at, hsla(glowH, glowS * s, glowL * l, glowA * a * strength));
      shine(0, 1, 1, 0.9 + 0.35 * swell);
      shine(HEART, 1, 0.9, 0.65);
      shine(0.6, 0.85, 0.75, 0.25);
      shine(1, 0.6, 0.5, 0);
      for (const [paint, how] of [
        [ground, 'source-over'],
        [glow, 'lighter'],
      ] as const) {
        soft.globalCompositeOperation = how;
        soft.fillStyle = paint;
        soft.fillRect(0, 0, box.w, box.h);
      }
      const half = reach * (isKnown ? HEART : 1);
      pen.save();
      pen.beginPath();
      pen.rect(x - half, y - half, 2 * half, 2 * half);
      pen.clip();
      pen.drawImage(soft.canvas, 0, 0, box.w, box.h);
      pen.restore();
    },
  };
}
