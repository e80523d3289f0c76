import { CardSky } from '../pet/CardSky';
import { sparkle } from '../pet/shapes';

export interface SkyState {
  /** How many digits of a code there are: each lights the star above its box. */
  stars?: number;
  /** The code was right: all stars shine, and belong together. */
  joined?: boolean;
  /** A password is being typed: nobody looks. */
  shy?: boolean;
}

type Point = readonly [x: number, y: number];

/** Each above the box of its digit. */
const STARS: readonly Point[] = [
  [23, 70],
  [77, 38],
  [131, 54],
  [197, 26],
  [251, 58],
  [305, 36],
];

const FAR: readonly Point[] = [
  [-22, 30],
  [2, 92],
  [50, 14],
  [108, 18],
  [160, 12],
  [226, 84],
  [280, 12],
  [330, 74],
  [346, 22],
  [54, 96],
  [276, 90],
];

/** A line stops short of its stars, as in the large skies. */
const GAP = 10;
const LINES = STARS.slice(1)
  .map(([bx, by], nth) => {
    const [ax, ay] = STARS[nth] as Point;
    const part = GAP / Math.hypot(bx - ax, by - ay);
    const [dx, dy] = [(bx - ax) * part, (by - ay) * part];
    return `M${ax + dx} ${ay + dy}L${bx - dx} ${by - dy}`;
  })
  .join('');

/** The user's pet under a sky of its own, which follows what happens in the card below. */
export function AccountSky({ stars = 0, joined = false, shy = false }: SkyState) {
  const lit = joined ? STARS.length : stars;
  const sky = (
    <svg width="328" height="124" fill="currentColor" aria-hidden="true">
      {FAR.map(([x, y]) => (
        <circle key={x} className="is-far" cx={x} cy={y} r="0.9" />
      ))}
      {joined && <path className="account-lines" d={LINES} />}
      {STARS.map(([x, y], nth) =>
        nth < lit ? (
          <g key={x} className="account-star">
            <circle cx={x} cy={y} r="13" />
            <path d={sparkle(x, y, nth % 2 ? 7.5 : 6, nth % 2 ? 1.9 : 1.5)} />
          </g>
        ) : (
          <circle key={x} className="is-far" cx={x} cy={y} r="2" />
        ),
      )}
    </svg>
  );
  return <CardSky className="account-sky" sky={sky} mood={shy ? 'resting' : 'idle'} still={shy} />;
}
