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
  /** Of its height only so much may be seen, from the top on. */
  resize(size: Size, shown: number): void;
  end(): void;
}

export interface SkyOptions {
  /** The middle of the glow and the rings, as a share of the height. */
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
/** Pictures a second: with rings, and with nothing but stars, which drift by hardly a pixel from one to the next. */
const WITH_RINGS = 30;
const WITHOUT = 20;
/** Lines and rings lie in the glow: of their light only so much is seen besides. */
const IN_GLOW = 0.7;
/** Lines of about the same strength are drawn together. */
const SHADES = 10;
/** For so many pictures the stars keep their neighbours. */
const JOINED_FOR = 5;
/** While its place grows, it is drawn so much higher than is seen, so that not each frame asks for a new canvas. */
const SPARE = 96;
/** A sky that stood still for long goes on where it was. */
const LONGEST_MS = 100;

/**
 * The ground is drawn too, and the lights are added to it in here. Were it the page's own, the browser would have to blend the
 * whole window for each picture, which costs more than all else on a page.
 */
export function createSky(canvas: HTMLCanvasElement, options: SkyOptions): Sky {
  const pen = canvas.getContext('2d', { alpha: false });
  const far = createFar();
  let size: Size = { w: 0, h: 0 };
  /** How much of its height is seen, how much was when the canvas got its size, and how high that is. */
  let shown = 0;
  let known = 0;
  let high = 0;
  let laidOut: Size | null = null;
  let stars: BackdropParticle[] = [];
  let joined: Link[] = [];
  let joinedFor = 0;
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
    pen.globalAlpha = strength * IN_GLOW;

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
    if (joinedFor === 0) joined = links(stars, reach);
    joinedFor = (joinedFor + 1) % JOINED_FOR;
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
    // It does not shine on top of the lines that end there.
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
    else fitCanvas();
    if (moves() || change || pace > 0 || rings.length > 0 || high !== shown)
      timer = setTimeout(ask, 1000 / (palette && palette.ring > 0.05 ? WITH_RINGS : WITHOUT) - 8);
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
    joinedFor = 0;
    if (!options.stars) {
      stars = [];
      laidOut = null;
      return;
    }
    if (size.w < 2 || size.h < 2) return;
    stars = layoutParticles(stars, laidOut, size);
    laidOut = size;
  }

  function fitCanvas(): void {
    if (!pen || size.w < 2 || size.h < 2) return;
    high = shown + (shown > known ? SPARE : 0);
    known = shown;
    far.fit({ w: size.w, h: high }, devicePixelRatio || 1, options.ground, shown);
    canvas.width = far.canvas.width;
    canvas.height = far.canvas.height;
    canvas.style.height = `${high}px`;
    pen.scale(canvas.width / size.w, canvas.height / high);
    // Now, not with the next frame: setting its size has emptied it.
    draw();
  }

  // After a crash of the graphics both are empty.
  for (const one of [canvas, far.canvas]) one.addEventListener('contextrestored', fitCanvas);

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
      if (options.ground !== ground) fitCanvas();
      wake();
    },
    resize({ w, h }, height) {
      const had = size;
      size = { w: Math.max(1, Math.round(w)), h: Math.max(1, Math.round(h)) };
      shown = Math.max(1, Math.round(height));
      const isOther = size.w !== had.w || size.h !== had.h;
      if (isOther) layOut();
      // Else with the next picture.
      if (isOther || shown > high) fitCanvas();
      wake();
    },
    end() {
      clearTimeout(timer);
      cancelAnimationFrame(asked);
    },
  };
}
