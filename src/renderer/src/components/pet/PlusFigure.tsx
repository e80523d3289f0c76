/*
 * Draws the premium pet as one SVG: feet, body, face, glasses and hat, in that order, so that
 * later parts cover earlier ones. The face is borrowed from the free skin's expressions and scaled
 * up, and the coat's shades all derive from one colour. Glasses may hide part of the face beneath
 * them. Both kinds of worn item go through the same helper, which fits them by a placement.
 */
import { useId } from 'react';
import { hslOf, isColor, shade, tint } from '../../../../shared/pet/colorMath';
import { plusColorHex } from '../../../../shared/pet/colors';
import { MOOD_FACE } from '../../../../shared/pet/look';
import { type AccessoryDef, GLASSES, HATS } from '../../../../shared/pet/premiumAccessories';
import { ExpressionEyes, ExpressionMouth } from './Expression';
import type { PlusState } from './PremiumBlob';
import { HIDES, type ItemPlace, placeOfGlasses, placeOfHat } from './placement';

/** The box of this skin's drawings, and its middle. */
const BOX = 1254;
/**
 * The face is centred here: an eye at x 100 in the 240-unit box lands at 627 + 6 × (100 − 120) =
 * 507.
 */
const MIDDLE = BOX / 2;

const BODY =
  'M627 250C858 250 1034 436 1060 730C1084 1002 962 1106 627 1106C292 1106 170 1002 194 730C220 436 396 250 627 250Z';

/** Eyes and mouth are those of the free skin's faces, this much larger and on the middle of this body. */
const FACE = `translate(${MIDDLE} 586) scale(6) translate(-120 -110)`;

/**
 * Shifts for the whole face, not just the pupils: `right` moves it 2.6 / 100 × 1254, about 32.6
 * units. That is why the eyes below are given no gaze of their own.
 */
const LOOKS = { left: [-2.6, 0], right: [2.6, 0], up: [0, -2.2], down: [0, 2.2], center: [0, 0] } as const;

export function PlusFigure({ wears, mood, expression, gaze = 'center', still }: PlusState) {
  // Gradient and clip ids count for the whole page, so each pet needs its own; the other
  // characters of React's id are dropped to keep `url(#…)` references simple.
  const id = useId().replace(/[^a-z0-9]/gi, '');
  const color = plusColorHex(wears.color);
  const outline = { stroke: shade(color, 0.42), strokeWidth: 20 };
  // This is also the key of the face group, so a change of face mounts the group anew, and an
  // animation on its class starts again.
  const face = expression ?? MOOD_FACE[mood] ?? 'neutral';
  // Per cent of the box.
  const [dx, dy] = LOOKS[gaze] ?? LOOKS.center;
  // An id that is not in the list, including an empty one, finds nothing, and no hat is drawn.
  const hat = HATS.find((item) => item.id === wears.hat);
  const glasses = GLASSES.find((item) => item.id === wears.glasses);
  // For `one eye` the clip keeps only x 120 to 240 of the face's box, so the eye at 140 shows and
  // the one at 100 does not.
  const hidden = glasses && HIDES[glasses.id];
  return (
    <svg className="plus-body" viewBox={`0 0 ${BOX} ${BOX}`} width="100%" height="100%" fill="none" aria-hidden="true">
      <defs>
        <linearGradient id={`body${id}`} x1="0" y1="0" x2="0" y2="1">
          <stop offset="0%" stopColor={tint(color, 0.34)} />
          <stop offset="48%" stopColor={color} />
          <stop offset="100%" stopColor={shade(color, 0.2)} />
        </linearGradient>
        <radialGradient id={`bubble${id}`} cx="35%" cy="30%" r="75%">
          <stop offset="0%" stopColor="#fff" stopOpacity={0.75} />
          <stop offset="100%" stopColor="#fff" stopOpacity={0.08} />
        </radialGradient>
        <clipPath id={`eye${id}`}>
          <rect x={120} width={120} height={220} />
        </clipPath>
      </defs>
      <g fill={shade(color, 0.14)} {...outline}>
        <ellipse cx={478} cy={1092} rx={104} ry={54} />
        <ellipse cx={776} cy={1092} rx={104} ry={54} />
      </g>
      <path d={BODY} fill={`url(#body${id})`} {...outline} />
      <path
        d="M300 930C380 1040 500 1062 627 1062S874 1040 954 930"
        stroke="#fff"
        strokeOpacity={0.14}
        strokeWidth={26}
        strokeLinecap="round"
      />
      <g fill={`url(#bubble${id})`}>
        <ellipse cx={452} cy={388} rx={112} ry={58} transform="rotate(-28 452 388)" />
        <circle cx={322} cy={520} r={26} />
        <circle cx={900} cy={900} r={34} />
        <circle cx={962} cy={838} r={19} />
        <circle cx={846} cy={962} r={14} />
      </g>
      <g transform={`translate(${(dx / 100) * BOX} ${(dy / 100) * BOX})`}>
        <g className={!expression && mood === 'idle' ? 'plus-follows' : undefined}>
          <g key={face} className={still ? undefined : 'plus-face'} transform={FACE}>
            <ellipse cx={84} cy={132} rx={13} ry={8} fill="#ff9db1" opacity={0.6} />
            <ellipse cx={156} cy={132} rx={13} ry={8} fill="#ff9db1" opacity={0.6} />
            {hidden !== 'eyes' && (
              <g clipPath={hidden === 'one eye' ? `url(#eye${id})` : undefined}>
                <ExpressionEyes e={face} />
              </g>
            )}
            {hidden !== 'mouth' && <ExpressionMouth e={face} />}
          </g>
        </g>
      </g>
      {glasses && <Worn item={glasses} place={placeOfGlasses(glasses.id)} color={wears.glassesColor} />}
      {hat && <Worn item={hat} place={placeOfHat(hat.id)} color={wears.hatColor} />}
    </svg>
  );
}

interface WornProps {
  item: AccessoryDef;
  place: ItemPlace;
  color: string;
}

function Worn({ item, place, color }: WornProps) {
  // Read the transform from right to left: the item's point (px, py) goes to the origin, is scaled
  // there, and then lands on (x, y) of the body.
  const { x, y, sx, sy, px, py } = place;
  // Without a valid colour from the user, the item keeps its own.
  const fill = isColor(color) ? color : item.fill;
  // Around what is nearly black, a darker line would be lost.
  const edge = hslOf(fill).l < 0.25 ? tint(fill, 0.22) : shade(fill, 0.42);
  // The stroke is divided by the scale because the transform multiplies it again: at sx 0.5 it is
  // set to 22 and shows as 11 across, so large and small items get a like outline.
  return (
    <path
      transform={`translate(${x} ${y}) scale(${sx} ${sy}) translate(${-px} ${-py})`}
      d={item.path}
      fill={fill}
      stroke={edge}
      strokeWidth={11 / sx}
      strokeLinejoin="round"
      strokeLinecap="round"
    />
  );
}
