import { type BackdropPalette, hsla, lerpPalette } from './palettes';
import { type BackdropParticle, drift, layoutParticles, links, type Size } from './particles';

/**
 * Draws the sky without a scene: a glow, drifting stars with lines between them, rings that swell out of the middle.
 *
 *   moves ── nobody near, or nobody sees it ─▶ slows down ─▶ stands still, and draws nothing until something changes
 *
 * Frozen it stands still at once; only its colours still change softly.
 */
export interface Sky {
  /** Shows the new colours after a moment; the first at once. */
  become(palette: BackdropPalette): void;
  set(changed: Partial<SkyOptions>): void;
  resize(size: Size): void;
  end(): void;
}

export interface SkyOptions {
  /** Of the glow and the rings, as shares of the box. */
  centerX: number;
  centerY: number;
  rings: boolean;
  stars: boolean;
  frozen: boolean;
  /** Somebody is at the window: else nothing has to move. */
  watched: boolean;
}

const TRANSITION_MS = 800;
const RING_MS = 2200;
const RING_EVERY_MS = 1800;
const SETTLE_MS = 1200;
/** Half as often as the screen shows something new; a little less than that, as the next frame is waited for. */
const PAUSE_MS = 1000 / 30 - 8;
/** Lines of about the same strength are drawn together. */
const SHADES = 10;
/** A sky that stood still for long goes on where it was. */
const LONGEST_MS = 100;

/** The glow is so soft that it is drawn this much smaller, and stretched. */
const GLOW_SCALE = 1 / 8;

export function createSky([glowCanvas, canvas]: readonly HTMLCanvasElement[], options: SkyOptions): Sky {
  const light = glowCanvas?.getContext('2d');
  const pen = canvas?.getContext('2d');
  let size: Size = { w: 0, h: 0 };
  let laidOut: Size | null = null;
  let stars: BackdropParticle[] = [];
  let rings: number[] = [];
  let ringAt = Number.NEGATIVE_INFINITY;
  let palette: BackdropPalette | undefined;
  let change: { from: BackdropPalette; to: BackdropPalette; since: number } | undefined;
  let pulse = 0;
  /** How much of its speed it has. */
  let pace = 0;
  let last = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let asked = 0;

  const moves = () => options.watched && !options.frozen;

  function advance(now: number): void {
    const passed = last ? Math.min(LONGEST_MS, now - last) : 0;
    last = now;
    if (change && palette) {
      const t = Math.min(1, (now - change.since) / TRANSITION_MS);
      palette = lerpPalette(change.from, change.to, t * t * (3 - 2 * t));
      if (t === 1) change = undefined;
    }
    if (!palette) return;
    pace = options.frozen ? 0 : Math.max(0, Math.min(1, pace + (moves() ? passed : -passed) / SETTLE_MS));
    pulse = options.frozen ? 0 : (pulse + (pace * passed) / palette.pulseDuration) % 1;
    if (pace > 0) drift(stars, size, palette, (pace * passed * 60) / 1000);
    if (options.frozen || !options.rings || palette.ring <= 0.05) rings = [];
    else {
      rings = rings.map((t) => t + passed / RING_MS).filter((t) => t < 1);
      if (moves() && now - ringAt > RING_EVERY_MS) {
        ringAt = now;
        rings.push(0);
      }
    }
  }

  function draw(): void {
    if (!pen || !light || !palette) return;
    const { w, h } = size;
    const { glowH, glowS, glowL, glowA, lineH, lineS, lineL, lineA, particleH, particleS, particleL, particleA } =
      palette;
    const [x, y] = [w * options.centerX, h * options.centerY];
    const far = Math.hypot(Math.max(x, w - x), Math.max(y, h - y));

    const swell = 0.5 - 0.5 * Math.cos(2 * Math.PI * pulse);
    const glow = light.createRadialGradient(x, y, 0, x, y, far);
    glow.addColorStop(0, hsla(glowH, glowS, glowL, glowA * (0.9 + 0.35 * swell)));
    glow.addColorStop(0.25, hsla(glowH, glowS, 0.9 * glowL, 0.65 * glowA));
    glow.addColorStop(0.6, hsla(glowH, 0.85 * glowS, 0.75 * glowL, 0.25 * glowA));
    glow.addColorStop(1, hsla(glowH, 0.6 * glowS, 0.5 * glowL, 0));
    light.clearRect(0, 0, w, h);
    light.fillStyle = glow;
    light.fillRect(0, 0, w, h);

    pen.clearRect(0, 0, w, h);

    const dot = (cx: number, cy: number, r: number) => {
      pen.moveTo(cx + r, cy);
      pen.arc(cx, cy, r, 0, 2 * Math.PI);
    };
    pen.lineWidth = 1.5;
    for (const t of rings) {
      pen.strokeStyle = hsla(lineH, lineS, lineL + 10, (1 - t) * 0.45 * palette.ring);
      pen.beginPath();
      dot(x, y, far * (0.15 + 0.7 * t));
      pen.stroke();
    }

    const reach = 0.28 * Math.min(w, h);
    const shades: Path2D[] = [];
    for (const { from, to, length } of links(stars, reach)) {
      const shade = Math.floor((1 - length / reach) * SHADES);
      shades[shade] ??= new Path2D();
      shades[shade].moveTo(from.x, from.y);
      shades[shade].lineTo(to.x, to.y);
    }
    pen.lineWidth = palette.lineWidth;
    shades.forEach((lines, shade) => {
      pen.strokeStyle = hsla(lineH, lineS, lineL, (lineA * (shade + 0.5)) / SHADES);
      pen.stroke(lines);
    });

    pen.fillStyle = hsla(particleH, particleS, particleL, particleA);
    pen.beginPath();
    for (const star of stars) dot(star.x, star.y, 1.7);
    pen.fill();
    for (const { x: sx, y: sy, bubblePhase, bubbleAngle } of stars) {
      const out = Math.sin(Math.PI * bubblePhase);
      if (out <= 0) continue;
      pen.fillStyle = hsla(particleH, particleS, particleL + 8, particleA * 0.75 * out);
      pen.beginPath();
      dot(sx + Math.cos(bubbleAngle) * 14 * out, sy + Math.sin(bubbleAngle) * 14 * out, 1.2);
      pen.fill();
    }
  }

  function frame(now: number): void {
    asked = 0;
    advance(now);
    draw();
    if (moves() || change || pace > 0 || rings.length > 0) timer = setTimeout(ask, PAUSE_MS);
    else last = 0;
  }
  function ask(): void {
    timer = undefined;
    if (!asked && size.w >= 2 && size.h >= 2) asked = requestAnimationFrame(frame);
  }
  const wake = () => {
    if (timer === undefined) ask();
  };

  function layOut(): void {
    if (!options.stars) {
      stars = [];
      laidOut = null;
      return;
    }
    if (size.w < 2 || size.h < 2) return;
    stars = layoutParticles(stars, laidOut, size);
    laidOut = size;
  }

  return {
    become(next) {
      if (palette) change = { from: palette, to: next, since: performance.now() };
      else palette = next;
      wake();
    },
    set(changed) {
      const had = options.stars;
      options = { ...options, ...changed };
      if (options.stars !== had) layOut();
      wake();
    },
    resize({ w, h }) {
      size = { w: Math.max(1, Math.round(w)), h: Math.max(1, Math.round(h)) };
      for (const [on, scale] of [
        [light, GLOW_SCALE],
        [pen, devicePixelRatio || 1],
      ] as const) {
        if (!on) continue;
        on.canvas.width = Math.ceil(size.w * scale);
        on.canvas.height = Math.ceil(size.h * scale);
        on.scale(on.canvas.width / size.w, on.canvas.height / size.h);
      }
      layOut();
      // Now, not with the next frame: setting its size has emptied it.
      if (size.w >= 2 && size.h >= 2) draw();
      wake();
    },
    end() {
      clearTimeout(timer);
      cancelAnimationFrame(asked);
    },
  };
}
