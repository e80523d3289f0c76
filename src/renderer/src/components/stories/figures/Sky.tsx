/*
 * Draws a made-up constellation with the user's own pet and its friends below it. `DuoSky` and
 * `GroupSky` only choose the stars, lines and friends; `Sky` draws the lines first, so that the
 * stars lie over them.
 */
import { Blob } from '../../pet/Blob';
import { ArtSky } from '../../sky/art/frames';
import { OtherPet } from './OtherPet';

type Point = readonly [x: number, y: number];

/**
 * Places in the 100 by 62 view box, with y going down. The order matters: the lines point into
 * this list by index, and size and delay of a star follow from its index as well.
 */
const DUO_STARS: readonly Point[] = [
  [18, 22],
  [34, 12],
  [50, 20],
  [66, 11],
  [82, 24],
  [58, 32],
  [40, 34],
];
/** Each joins two stars by their places in the list. */
const DUO_LINES: readonly Point[] = [
  [0, 1],
  [1, 2],
  [2, 3],
  [3, 4],
  [2, 5],
  [5, 6],
];
const GROUP_STARS: readonly Point[] = [
  [12, 16],
  [28, 10],
  [44, 18],
  [60, 8],
  [76, 16],
  [88, 28],
  [70, 30],
  [52, 28],
  [34, 32],
  [22, 26],
  [48, 38],
];
const GROUP_LINES: readonly Point[] = [
  [0, 1],
  [1, 2],
  [2, 3],
  [3, 4],
  [4, 5],
  [5, 6],
  [6, 7],
  [7, 8],
  [8, 9],
  [2, 10],
  [7, 10],
];

export const DuoSky = () => <Sky stars={DUO_STARS} lines={DUO_LINES} friends={['amber']} />;
export const GroupSky = () => <Sky stars={GROUP_STARS} lines={GROUP_LINES} friends={['mint', 'rose']} />;

interface SkyProps {
  stars: readonly Point[];
  lines: readonly Point[];
  /** The colours of the pets beside the user's own. */
  friends: readonly string[];
}

function Sky({ stars, lines, friends }: SkyProps) {
  // More than one friend makes all pets smaller: 54 in the group's sky with its three pets, 68 for
  // the two of the duo.
  const size = friends.length > 1 ? 54 : 68;
  return (
    <ArtSky className="figure-sky is-raised">
      <svg viewBox="0 0 100 62" aria-hidden="true">
        {lines.map(([from, to]) => {
          // The casts hold only while each index in `lines` is within `stars`. The duo's `[2, 5]`
          // joins 50,20 to 58,32 and gives the path `M50 20L58 32`.
          const [[x1, y1], [x2, y2]] = [stars[from] as Point, stars[to] as Point];
          return (
            <path
              key={`${from} ${to}`}
              d={`M${x1} ${y1}L${x2} ${y2}`}
              stroke="#fff"
              strokeWidth="0.35"
              opacity="0.55"
            />
          );
        })}
        {stars.map(([x, y], at) => (
          <circle
            key={`${x} ${y}`}
            className="figure-star"
            cx={x}
            cy={y}
            r={at % 3 === 0 ? 1.15 : 0.75}
            style={{ animationDelay: `${at * 0.35}s` }}
          />
        ))}
      </svg>
      <div>
        <Blob mood="idle" gaze="up" expression="delighted" size={size} />
        {friends.map((color) => (
          <OtherPet key={color} color={color} mood="idle" gaze="up" expression="neutral" size={size} />
        ))}
      </div>
    </ArtSky>
  );
}
