/*
 * Draws the face for an emotion as SVG, in the same 240-unit box as the free figure. One table
 * holds eyes and mouth together, but two components read it separately, so a caller must give both
 * the same emotion. The premium figure takes its faces for moods from here too.
 */
import type { ReactNode } from 'react';
import type { Emotion } from '../../../../shared/pet/look';
import { OpenEyes } from './Eyes';
import { type Gaze, gazeOffset, Moved } from './gaze';
import { both, closed, INK, Line, open, sparkle, white } from './shapes';

/** The faces that the pet makes for a moment. Of the eyes, only what `moves` follows the gaze. */
interface Face {
  eyes: { stays?: ReactNode; moves?: ReactNode };
  mouth: ReactNode;
}

const HAPPY = closed(114, 102);

const NEUTRAL: Face = {
  eyes: { moves: both((x) => open(x, 110, 8, 11, [3, -4, 2.6])) },
  mouth: <Line d="M108 150Q120 155 132 150" />,
};

/**
 * In `wink` the eye at 100 is open and follows the gaze, while the one at 140 is a fixed arc.
 */
const FACES: Record<Emotion, Face> = {
  neutral: NEUTRAL,
  delighted: { eyes: { stays: HAPPY }, mouth: <Line d="M101 147Q120 165 139 147" /> },
  excited: {
    eyes: {
      moves: both((x) => (
        <>
          {open(x, 107, 12, 15, [4, -6, 4])}
          <circle cx={x - 4} cy={113} r={1.8} fill="#fff" />
          <path d={sparkle(x + 7, 113.6, 5.6, 1.6)} fill="#fff" />
        </>
      )),
    },
    mouth: (
      <>
        <path d="M103 142Q120 147 137 142Q135 168 120 168Q105 168 103 142Z" fill={INK} />
        <ellipse cx={120} cy={160} rx={8} ry={5} fill="#ff7a90" />
      </>
    ),
  },
  focus: { eyes: { stays: <OpenEyes style="default" /> }, mouth: <Line d="M108 151H132" /> },
  laugh: {
    eyes: { stays: HAPPY },
    mouth: (
      <>
        <path d="M101 145Q120 173 139 145Q120 156 101 145Z" fill={INK} />
        <path d="M111 148H129L127 152Q120 156 113 152Z" fill="#fff" />
      </>
    ),
  },
  sad: {
    eyes: {
      stays: (
        <>
          <Line d="M90 102L112 98M150 102L128 98" width={4} />
          {both((x) => open(x, 113, 7, 9))}
        </>
      ),
    },
    mouth: <Line d="M104 155Q120 142 136 155" />,
  },
  sleepy: {
    eyes: { stays: <Line d="M89 110Q100 117 111 111M129 110Q140 117 151 111" /> },
    mouth: <Line d="M112 151Q120 156 128 151" />,
  },
  surprised: {
    eyes: { stays: both((x) => white(x, 109, 12, 12, 3)), moves: both((x) => open(x, 110, 5, 5)) },
    mouth: <ellipse cx={120} cy={153} rx={7} ry={8.5} fill={INK} />,
  },
  wink: {
    eyes: { stays: <Line d="M128 113Q140 104 152 113" />, moves: open(100, 110, 8, 11, [3, -4, 2.6]) },
    mouth: <Line d="M104 148Q120 162 136 148" />,
  },
};

/**
 * Only the table's own keys count, so a name such as `toString` gives the neutral face and not
 * something inherited, whose missing `eyes` would break the destructuring below.
 */
const faceOf = (e: Emotion): Face => (Object.hasOwn(FACES, e) ? FACES[e] : NEUTRAL);

export function ExpressionEyes({ e, gaze }: { e: Emotion; gaze?: Gaze }) {
  const { stays, moves } = faceOf(e).eyes;
  // What stays is painted first: in `surprised` the pupils move over whites that hold still. A
  // face without `moves`, such as `laugh`, ignores the gaze.
  return (
    <>
      {stays}
      {moves && <Moved {...gazeOffset(gaze)}>{moves}</Moved>}
    </>
  );
}

export const ExpressionMouth = ({ e }: { e: Emotion }) => faceOf(e).mouth;
