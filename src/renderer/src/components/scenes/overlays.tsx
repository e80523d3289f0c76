/*
 * Draws the effects of a scene as layers of plain CSS gradients. MotionOverlays looks up each
 * motion's preset in a table and wraps the component it finds in a marked box; the component reads
 * its parameters with defaults, places itself in shares of that box and leaves the movement to
 * Moving. The components hold no state, so the same motions give the same picture. An effect shows
 * only once it stands in the table.
 */
import type { ComponentType } from 'react';
import type { SceneMotion } from '../../../../shared/media/scenes';
import { type Json, own } from '../../../../shared/read';
import { Moving } from './Moving';
import { pace, plays, type Style } from './pace';
import { color, num, region, wordOf } from './params';
import { CityLights, Falling, Fireflies, Rain, Twinkle } from './particles';
import './overlays.css';

/** The light, the weather and the clockwork that play over the picture of a scene. */

const percent = (share: number) => `${Math.round(share * 100_000) / 1000}%`;
const box = (x: number, y: number, w: number, h: number): Style => ({
  left: percent(x),
  top: percent(y),
  width: percent(w),
  height: percent(h),
});
type Overlay = ComponentType<{ params: Json }>;

/**
 * x and y are the centre, so the box starts one radius before them: with the defaults left is 25%,
 * top 10%, and both sides are 50%. The sides follow width and height separately, which makes the
 * glow an ellipse in a box that is not square.
 */
const SunGlow: Overlay = ({ params }) => {
  const radius = num(params, 'radius', 0.25);
  const [x, y] = [num(params, 'x', 0.5), num(params, 'y', 0.35)];
  return (
    <Moving
      className="rounded-full"
      style={{
        ...box(x - radius, y - radius, radius * 2, radius * 2),
        background: `radial-gradient(closest-side, ${color(params, 'color', '#ffe8c6')}, transparent 70%)`,
        ...plays('bgGlow', num(params, 'period', 7), 2, 6),
      }}
    />
  );
};

const puff = (size: string, at: string, alpha: number) =>
  `radial-gradient(${size} at ${at}, rgb(255 255 255 / ${alpha}), transparent 70%)`;
/**
 * Three soft spots side by side in one background, so a whole bank of cloud is a single moving
 * node.
 */
const CLOUD = [puff('30% 60%', '20% 40%', 0.18), puff('25% 50%', '60% 55%', 0.14), puff('20% 45%', '85% 45%', 0.12)];

const Clouds: Overlay = ({ params }) => {
  const { x, y, w, h } = region(params, { x: 0, y: 0, w: 1, h: 0.5 });
  // The band reaches 15% beyond the region on both sides, so the default one starts at -15% and is
  // 130% wide. For 'left' it is mirrored as a whole, which turns the drift inside it round as
  // well, with no second animation.
  return (
    <i style={{ ...box(x - 0.15, y, w + 0.3, h), scale: wordOf(params, 'direction') === 'left' ? '-1 1' : undefined }}>
      <Moving
        className="inset-0"
        paint={{ background: CLOUD.join(', '), filter: 'blur(6px)' }}
        style={{
          ...plays('bgDrift', 28 / num(params, 'speed', 1), 1),
          animationDirection: 'alternate',
        }}
      />
    </i>
  );
};

const PUFF: Style = {
  background: 'radial-gradient(closest-side, rgb(255 255 255 / 0.9), transparent 70%)',
  filter: 'blur(5px)',
};

const Steam: Overlay = ({ params }) => {
  const [x, y] = [num(params, 'x', 0.5), num(params, 'y', 0.7)];
  // The cycles differ, so the three puffs do not stay in step. They also serve as keys and must
  // therefore stay distinct.
  const seconds = [5, 6, 7];
  // The puffs are centred 0.02 before x, on it and 0.02 after it, and begin 1.4 seconds apart.
  // Each runs two animations at once; the single duration and delay hold for both, while the
  // timing needs an entry for each.
  return seconds.map((cycle, i) => (
    <Moving
      key={cycle}
      paint={PUFF}
      style={{
        ...box(x + (i - 1) * 0.02 - 0.03, y, 0.06, 0.12),
        '--dy': `${-num(params, 'height', 0.25) * 100}cqh`,
        '--seen': num(params, 'opacity', 0.5),
        '--motion': 'bgRise, bgSteam',
        animationDuration: `${cycle}s`,
        animationTimingFunction: `${pace(cycle, 15).timing}, ${pace(cycle, 10, 4).timing}`,
        animationDelay: `${1.4 * i}s`,
      }}
    />
  ));
};

const Shimmer: Overlay = ({ params }) => {
  const { x, y, w, h } = region(params, { x: 0, y: 0.6, w: 1, h: 0.25 });
  // The amplitude scales the strength of the band of light: 0.5 gives an alpha of 0.06. The outer
  // box clips the band to the region.
  const light = `rgb(255 255 255 / ${0.12 * num(params, 'amplitude', 0.5)})`;
  return (
    <i className="overflow-hidden" style={box(x, y, w, h)}>
      <Moving
        className="inset-y-0 left-0 w-[40%]"
        style={{
          background: `linear-gradient(105deg, transparent, ${light}, transparent)`,
          ...plays('bgSheen', 6, 1, 15),
        }}
      />
    </i>
  );
};

/**
 * Two rays within 60 degrees; the rest of the circle keeps the last colour, which is transparent.
 */
const RAYS = [
  'transparent 0deg',
  'rgb(255 244 214 / 0.25) 15deg',
  'transparent 30deg',
  'rgb(255 244 214 / 0.18) 45deg',
  'transparent 60deg',
];

const LIGHT: Style = {
  background: `conic-gradient(from 200deg at 50% 0, ${RAYS.join(', ')})`,
  // They end softly, and not with the box.
  mask: 'radial-gradient(50% 100% at 50% 0, #000 30%, transparent)',
  filter: 'blur(4px)',
};

const Rays: Overlay = ({ params }) => {
  const [x, y, spread] = [num(params, 'x', 0.5), num(params, 'y', 0.2), num(params, 'spread', 0.6)];
  // x and y are the middle of the box, while the light fans out from the middle of its top edge. A
  // spread of 0.6 gives a box of 0.84 by 0.96, so with y at 0.2 the source lies at -28%, above the
  // picture.
  const [w, h] = [spread * 1.4, spread * 1.6];
  return (
    <Moving
      // Light as pale as this needs no blending: it looks the same, and is laid over the scene at a third of the cost.
      paint={LIGHT}
      style={{
        ...box(x - w / 2, y - h / 2, w, h),
        ...plays('bgRays', 8 / num(params, 'speed', 1), 2, 6),
      }}
    />
  );
};

/**
 * A pale spot and a darker rim suggest light on leaves, and the mask fades them out before the
 * edge of the box.
 */
const FOLIAGE: Style = {
  background: 'radial-gradient(52% 40% at 40% 30%, rgb(255 248 214 / 0.24), transparent 44%, rgb(12 14 30 / 0.14) 88%)',
  mask: 'radial-gradient(closest-side, #000 50%, transparent)',
};

/**
 * The top edge is the pivot, so the lower part swings the most. An amplitude of 0.5 makes a turn
 * of 4 degrees.
 */
const Sway: Overlay = ({ params }) => {
  const { x, y, w, h } = region(params, { x: 0.2, y: 0.2, w: 0.6, h: 0.5 });
  return (
    <Moving
      className="origin-top"
      paint={FOLIAGE}
      style={{
        ...box(x, y, w, h),
        '--turn': `${num(params, 'amplitude', 0.5) * 8}deg`,
        ...plays('bgSway', num(params, 'period', 6), 2, 6),
      }}
    />
  );
};

const ClockTicking: Overlay = ({ params }) => {
  const paint = color(params, 'color', 'rgba(20,18,40,0.85)');
  // The name picks the parameters, such as hourWidth or minuteLength, and the other arguments are
  // their defaults or the starting angle.
  const hand = (name: 'hour' | 'minute', width: number, length: number, seconds: number, from: number) => {
    const thick = num(params, `${name}Width`, width, 1, 20);
    // The lower end of the hand sits on the centre of the clock and is also its pivot. Half the
    // thickness is taken off the left so that the middle of the hand is on the centre. The angle
    // is set as a plain style too, so the hand points the right way even when no animation runs.
    return (
      <Moving
        className="origin-bottom rounded-full"
        style={{
          left: `calc(${percent(num(params, 'centerX', 0.5))} - ${thick / 2}px)`,
          bottom: percent(1 - num(params, 'centerY', 0.5)),
          width: thick,
          height: percent(num(params, `${name}Length`, length)),
          background: paint,
          rotate: `${from}deg`,
          '--from': `${from}deg`,
          ...plays('bgTick', num(params, `${name}Duration`, seconds), 1, 15, true),
        }}
      />
    );
  };
  return (
    <>
      {hand('hour', 4, 0.08, 60, 0)}
      {hand('minute', 3, 0.12, 20, 90)}
    </>
  );
};

/**
 * The default range of 0.06 comes on top of a base of 0.06, which makes '--seen' 0.12.
 */
const GradientBreathe: Overlay = ({ params }) => (
  <Moving
    className="inset-0"
    style={{
      background: 'linear-gradient(120deg, rgb(255 242 230 / 0.28), rgb(232 238 255 / 0.28))',
      '--seen': 0.06 + num(params, 'brightnessRange', 0.06),
      ...plays('bgBreathe', num(params, 'period', 12), 2, 6),
    }}
  />
);

/**
 * The keys are the presets as they stand in the scene data, so renaming one here makes its effect
 * disappear.
 */
const OVERLAYS: Record<string, Overlay> = {
  'sun-glow-pulse': SunGlow,
  'twinkle-stars': Twinkle,
  'drifting-clouds': Clouds,
  'rising-steam': Steam,
  rain: Rain,
  'water-shimmer': Shimmer,
  'light-rays': Rays,
  'falling-particles': Falling,
  'foliage-sway': Sway,
  fireflies: Fireflies,
  'city-lights-twinkle': CityLights,
  'clock-ticking': ClockTicking,
  'gradient-breathe': GradientBreathe,
};

/**
 * These presets get the extra class 'falls' on their box.
 */
const FALLS = new Set(['rain', 'falling-particles']);

/** The later lies above. A motion without an overlay here moves the picture itself, or something else. */
export const MotionOverlays = ({ motions }: { motions: readonly SceneMotion[] }) =>
  motions.map(({ preset, params = {}, enabled }, at) => {
    // A motion without the enabled field is shown. One that is disabled or has no entry in the
    // table renders nothing, but still counts in the position used for the key, so the keys of the
    // others do not shift when it is switched on or off.
    const Overlay = enabled === false ? undefined : own(OVERLAYS, preset);
    return (
      Overlay && (
        // biome-ignore lint/suspicious/noArrayIndexKey: an overlay is known by its preset and its place.
        <div key={`${preset} ${at}`} className={`overlay ${FALLS.has(preset) ? 'falls' : ''}`} data-overlay={preset}>
          <Overlay params={params} />
        </div>
      )
    );
  });
