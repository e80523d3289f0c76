/*
 * Draws what lies behind the words of a slide: a scene with its motions, a plain colour, a
 * gradient, or patterns drawn here as SVG. `StoryBackdrop` picks by the kind of background and
 * hands patterns to `Pattern`, which lays one layer over another in the order of the list. The
 * patterns share one drawing space of 620 by 864 that is stretched over the parent. Their movement
 * depends on the user's preference for background motion; without it the same shapes stand still.
 */
import type { StoryBackground } from '../../../../shared/stories/document';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { BackgroundLayer } from '../scenes/BackgroundLayer';
import { plays, since } from '../scenes/pace';
import type { StoryScene } from './useStoryScene';

interface StoryBackdropProps {
  bg: StoryBackground | undefined;
  scene: StoryScene;
  /** It pauses where it stands. */
  hold: boolean;
}

/** The background of a slide. Fills its parent; where it draws nothing, the theme's ground shows. */
export function StoryBackdrop({ bg, scene, hold }: StoryBackdropProps) {
  // No background at all ends in the default branch, just like an unknown kind.
  switch (bg?.kind) {
    case 'scene':
      return <BackgroundLayer imageUrl={scene.url} motions={scene.layers} hold={hold} />;
    case 'pattern':
      return <Pattern motions={bg.motions} />;
    case 'solid':
      // Without a tone no plate is drawn, so the theme's ground shows.
      return bg.tone && <Plate background={bg.color} />;
    case 'gradient':
      // `??` lets an angle of 0 stand; only a missing one becomes 160.
      return bg.tone && <Plate background={`linear-gradient(${bg.angle ?? 160}deg, ${bg.from}, ${bg.to})`} />;
    default:
      return null;
  }
}

const Plate = ({ background }: { background: string }) => (
  <div className="absolute inset-0" style={{ background }} aria-hidden="true" />
);

/**
 * With `none` both axes stretch on their own, so the drawing always reaches all four edges. The
 * windows and stars are placed in per cent of the same 620 by 864 and stay in line with it;
 * another ratio here would pull them apart.
 */
const SEEN_AT = { viewBox: '0 0 620 864', preserveAspectRatio: 'none' } as const;
const SHAPES = {
  'drifting-clouds': {
    far: 'M-50 476a26 26 0 0 1 12-50a46 46 0 0 1 84-22a40 40 0 0 1 66 14a32 32 0 0 1 54 14a22 22 0 0 1 2 44zM424 484a21 21 0 0 1 2-42a34 34 0 0 1 50-18a48 48 0 0 1 88-4a38 38 0 0 1 62 18a24 24 0 0 1 10 46z',
    near: 'M-70 504a20 20 0 0 1 4-40a40 40 0 0 1 74-10a32 32 0 0 1 56 12a19 19 0 0 1 2 38zM512 512a18 18 0 0 1 2-36a32 32 0 0 1 52-16a40 40 0 0 1 70 10a21 21 0 0 1 4 42z',
  },
} as const;

/** Roofs at both sides of the window, and the windows that are lit in them. */
const ROOFS = {
  far: 'M0 864V672h34v-26l22-20l22 20v46h30v-34h38v62h26v144zM620 864V650h-30v-30h-34v58h-24l-24-24l-24 24v50h-32v136z',
  near: 'M0 864V736h26l24-24l24 24v38h34v26h30v64zM620 864V722h-36v40l-24-22l-24 22v36h-30v66z',
};
/**
 * Left and top in units of the drawing space: `[12, 692]` lands at 12 / 6.2 = 1.9% and 692 / 8.64
 * = 80.1%. The pairs serve as React keys and must not repeat. If the roofs move, these have to
 * move with them.
 */
const WINDOWS = [
  [12, 692],
  [50, 660],
  [88, 716],
  [122, 682],
  [152, 742],
  [40, 752],
  [92, 800],
  [598, 676],
  [568, 640],
  [538, 712],
  [504, 690],
  [470, 752],
  [600, 748],
  [552, 778],
] as const;
/** Where no words and buttons stand. */
const STARS = [
  [64, 128, 2.4],
  [552, 112, 1.6],
  [120, 236, 1.2],
  [44, 372, 1.7],
  [580, 288, 2.6],
  [520, 428, 1.2],
  [76, 540, 2.2],
  [574, 560, 1.5],
  [118, 690, 1.4],
  [508, 708, 2.3],
  [44, 780, 1.5],
  [588, 800, 1.3],
] as const;
/**
 * Drawn around the origin from -5 to 5, which fills its own view box. It is an SVG apart from the
 * others, so it keeps its proportions when the parent is stretched; a size of 2.4 makes it 24
 * pixels wide.
 */
const SPARK = 'M0-5C.5-1.2 1.2-.5 5 0C1.2.5.5 1.2 0 5C-.5 1.2-1.2.5-5 0C-1.2-.5-.5-1.2 0-5Z';

/** On the theme's own ground, in its colours. */
function Pattern({ motions }: { motions: readonly string[] }) {
  const moves = useTovrin(minimalistAllows('bgMotion'));
  // The far and near clouds get opposite ways and different lengths, 18 and 14 seconds.
  // `alternate` brings them back the way they came, so there is no jump at the end of a run.
  const drifts = (seconds: number, way: 1 | -1) =>
    moves ? { ...plays('storyDrift', seconds, 1), '--way': way, animationDirection: 'alternate' } : {};
  // The place in the list spreads the lights out: the lengths go 4, 5, 6, 4 and so on, and the
  // delay differs too, so neighbours do not blink together.
  const twinkles = (at: number) =>
    moves ? { ...plays('storyGlint', 4 + (at % 3), 2, 6), animationDelay: since(at) } : {};
  return motions.map((motion) => {
    if (motion === 'drifting-clouds') {
      const { far, near } = SHAPES[motion];
      return (
        <div key={motion} className="story-pattern" aria-hidden="true">
          <svg {...SEEN_AT} className="bg-motion is-far" style={drifts(18, -1)} aria-hidden="true">
            <path d={far} />
          </svg>
          <svg {...SEEN_AT} className="bg-motion is-near" style={drifts(14, 1)} aria-hidden="true">
            <path d={near} />
          </svg>
        </div>
      );
    }
    if (motion === 'city-lights-twinkle')
      return (
        <div key={motion} className="story-pattern" aria-hidden="true">
          <svg {...SEEN_AT} aria-hidden="true">
            <path className="is-far" d={ROOFS.far} />
            <path className="is-near" d={ROOFS.near} />
          </svg>
          {WINDOWS.map(([x, y], at) => (
            <i
              key={`${x} ${y}`}
              className="bg-motion story-window"
              style={{ left: `${x / 6.2}%`, top: `${y / 8.64}%`, ...twinkles(at) }}
            />
          ))}
        </div>
      );
    if (motion === 'twinkle-stars')
      return (
        <div key={motion} className="story-pattern" aria-hidden="true">
          {STARS.map(([x, y, size], at) => (
            <svg
              key={`${x} ${y}`}
              viewBox="-5 -5 10 10"
              className="bg-motion story-spark"
              style={{ left: `${x / 6.2}%`, top: `${y / 8.64}%`, width: size * 10, ...twinkles(at) }}
              aria-hidden="true"
            >
              <path d={SPARK} />
            </svg>
          ))}
        </div>
      );
    // An unknown motion is left out without disturbing the others in the list.
    return null;
  });
}
