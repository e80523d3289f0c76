import { createFar, type Ground } from './far';
import { type BackdropPalette, hsla, lerpPalette } from './palettes';
import { type BackdropParticle, drift, type Link, layoutParticles, links, type Size } from './particles';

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
  /** From its top on, so much is shown of the height. */
  resize(size: Size, shown: number): void;
  end(): void;
}

export interface SkyOptions {
  /** Of the glow and the rings, as shares of the box. */
  centerY: number;
  rings: boolean;
  stars: boolean;
  ground: Ground;
  frozen: boolean;
  /** Somebody is at the window: else nothing has to move. */
  watched: boolean;
}

const TRANSITION_MS = 800;
const RING_MS = 2200;
const RING_EVERY_MS = 1800;
const SETTLE_MS = 1200;
/** Pictures a second: enough for the rings, and for stars that drift by hardly more than a pixel from one to the next. */
const FAST = 30;
const SLOW = 20;
/** Lines of about the same strength are drawn together. */
const SHADES = 10;
/** The stars have the same neighbours for so many pictures. */
const JOIN_EACH = 5;
/** While its place grows, it is drawn so much higher than it is seen: it need not be laid anew for each frame. */
const SPARE = 96;
/** A sky that stood still for long goes on where it was. */
const LONGEST_MS = 100;

/**
 * Its lights are added to their ground in here. Were the ground the window's own, the browser would have to put both together
 * anew for each step, which costs more than all else on a page.
 */
export function createSky(canvas: HTMLCanvasElement, options: SkyOptions): Sky {
  const pen = canvas.getContext('2d', { alpha: false });
  const far = createFar();
  let size: Size = { w: 0, h: 0 };
  /** How much is shown of its height, now and when it was laid last, and how high it is drawn. */
  let shown = 0;
  let laid = 0;
  let high = 0;
  let laidOut: Size | null = null;
  let stars: BackdropParticle[] = [];
  let joined: Link[] = [];
  let sinceJoined = 0;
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
    if (!pen || !palette) return;
    const { w, h } = size;
    const { lineH, lineS, lineL, lineA, particleH, particleS, particleL, particleA } = palette;
    const { strength } = options.ground;
    const [x, y] = [w / 2, h * options.centerY];
    const middle = { x, y, reach: Math.hypot(Math.max(x, w - x), Math.max(y, h - y)) };
    far.paint(palette, middle, pulse);
    pen.globalCompositeOperation = 'source-over';
    pen.globalAlpha = 1;
    pen.drawImage(far.canvas, 0, 0, w, high);
    pen.globalCompositeOperation = 'lighter';
    pen.globalAlpha = strength;

    const dot = (cx: number, cy: number, r: number) => {
      pen.moveTo(cx + r, cy);
      pen.arc(cx, cy, r, 0, 2 * Math.PI);
    };
    pen.lineWidth = 1.5;
    for (const t of rings) {
      pen.strokeStyle = hsla(lineH, lineS, lineL + 10, (1 - t) * 0.45 * palette.ring);
      pen.beginPath();
      dot(x, y, middle.reach * (0.15 + 0.7 * t));
      pen.stroke();
    }

    const reach = 0.28 * Math.min(w, h);
    const shades: Path2D[] = [];
    if (sinceJoined % JOIN_EACH === 0) joined = links(stars, reach);
    sinceJoined += 1;
    for (const { from, to } of joined) {
      const length = Math.hypot(from.x - to.x, from.y - to.y);
      // Hidden, or one has come back at the other edge.
      if (Math.min(from.y, to.y) > high || length >= reach) continue;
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

    pen.beginPath();
    for (const star of stars) dot(star.x, star.y, 1.7);
    // The lines end at the star: it would be too bright with theirs.
    pen.globalCompositeOperation = 'source-over';
    pen.globalAlpha = particleA;
    pen.fillStyle = far.ground();
    pen.fill();
    pen.globalCompositeOperation = 'lighter';
    pen.globalAlpha = strength;
    pen.fillStyle = hsla(particleH, particleS, particleL, particleA);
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
    if (high === shown) draw();
    else lay();
    if (moves() || change || pace > 0 || rings.length > 0 || high !== shown)
      timer = setTimeout(ask, 1000 / (palette && palette.ring > 0.05 ? FAST : SLOW) - 8);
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
    sinceJoined = 0;
    if (!options.stars) {
      stars = [];
      laidOut = null;
      return;
    }
    if (size.w < 2 || size.h < 2) return;
    stars = layoutParticles(stars, laidOut, size);
    laidOut = size;
  }

  function lay(): void {
    if (!pen || size.w < 2 || size.h < 2) return;
    high = shown + (shown > laid ? SPARE : 0);
    laid = shown;
    far.lay({ w: size.w, h: high }, devicePixelRatio || 1, options.ground, shown);
    canvas.width = far.canvas.width;
    canvas.height = far.canvas.height;
    canvas.style.height = `${high}px`;
    pen.scale(canvas.width / size.w, canvas.height / high);
    // Now, not with the next frame: setting its size has emptied it.
    draw();
  }

  // After a crash of the graphics both are empty.
  for (const one of [canvas, far.canvas]) one.addEventListener('contextrestored', lay);

  return {
    become(next) {
      if (palette) change = { from: palette, to: next, since: performance.now() };
      else palette = next;
      wake();
    },
    set(changed) {
      const { stars: had, ground } = options;
      options = { ...options, ...changed };
      if (options.stars !== had) layOut();
      if (options.ground !== ground) lay();
      wake();
    },
    resize({ w, h }, height) {
      const had = size;
      size = { w: Math.max(1, Math.round(w)), h: Math.max(1, Math.round(h)) };
      shown = Math.max(1, Math.round(height));
      const isNew = size.w !== had.w || size.h !== had.h;
      if (isNew) layOut();
      if (isNew || shown > high) lay();
      wake();
    },
    end() {
      clearTimeout(timer);
      cancelAnimationFrame(asked);
    },
  };
}
