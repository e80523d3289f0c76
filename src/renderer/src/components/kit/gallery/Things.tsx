/*
 * Shows the pet's expressions, and the pet with each object it can hold. For an object, the key
 * leads to its motion, its picture and a coat colour; the motion moves the pet and the object
 * together, and `Marks` can draw the motion's fixed points over them. Two switches, for the marks
 * and for the premium skin, act on the whole grid.
 */
import { useState } from 'react';
import { BLOB_COLORS } from '../../../../../shared/pet/colors';
import { EMOTIONS } from '../../../../../shared/pet/look';
import { Blob } from '../../pet/Blob';
import { HeldObject } from '../../pet/held/HeldObject';
import { IdlePetMotion } from '../../pet/held/IdlePetMotion';
import { type HeldObjectMotion, motionStyle } from '../../pet/held/motion';
import motions from '../../pet/held/motions/index';
import { tokenByKey } from '../../pet/held/tokens';
import { Switch } from '../Switch';
import { Part, say } from './parts';

/**
 * Sorted, so the order does not depend on how the motions are listed. The coat colour follows the
 * position, so a new key shifts the colours of those after it.
 */
const KEYS = Object.keys(motions).sort();

export const Faces = () => (
  <Part title="Faces" about="Nine, each for a moment. Coat, cheeks and breathing stay those of the mood.">
    <div className="things">
      {EMOTIONS.map((emotion) => (
        <div key={emotion}>
          <Blob mood="idle" size={140} expression={emotion} />
          <span className="cap line justify-center">{emotion}</span>
        </div>
      ))}
    </div>
  </Part>
);

export function Things() {
  const [marked, setMarked] = useState(true);
  const [plus, setPlus] = useState(false);
  return (
    <Part
      title="Things"
      about="What the pet plays with. The cross is the pivot, about which a thing moves; steam, light and drops come out of the dots."
    >
      <div className="stack">
        <div className="line">
          <Switch ariaLabel={say('Marks')} checked={marked} onChange={setMarked} />
          {say('Marks')}
          <Switch ariaLabel={say('Premium')} checked={plus} onChange={setPlus} />
          {say('Premium')}
        </div>
        <div className="things">
          {KEYS.map((key, n) => {
            // A key may lack a motion. Then the wrapper gets undefined, the object gets null, and
            // no marks are drawn.
            const motion = motions[key];
            const { url } = tokenByKey(key);
            // Starts over when the colours run out. The id is given for both skins, so the premium
            // switch keeps the colour.
            const color = BLOB_COLORS[n % BLOB_COLORS.length]?.id;
            return (
              <div key={key}>
                <IdlePetMotion motion={motion && motionStyle(key, motion)}>
                  <Blob
                    mood="idle"
                    size={150}
                    gaze="left"
                    skinOverride={plus ? 'plus' : 'free'}
                    cosmetics={{ blobColor: color, plusColor: color }}
                    held={
                      <>
                        <HeldObject src={url} motion={motion ?? null} landed leaving={false} />
                        {marked && motion && <Marks {...motion} />}
                      </>
                    }
                  />
                </IdlePetMotion>
                <span className="cap">{key}</span>
              </div>
            );
          })}
        </div>
      </div>
    </Part>
  );
}

function Marks({ origin, fx }: HeldObjectMotion) {
  // `parseFloat` drops the unit: "50% 80%" becomes x 50 and y 80, which fit the 100 by 100 view
  // box directly. It also ignores the index that `map` passes along.
  const [x = 0, y = 0] = origin.split(' ').map(Number.parseFloat);
  // Two strokes of length 10 that cross at the pivot. For 50 and 80 that is "M45 80h10M50 75v10".
  const pivot = `M${x - 5} ${y}h10M${x} ${y - 5}v10`;
  // Here `at` holds fractions, hence the factor 100. A line of length zero shows as a dot because
  // of the round caps, and `join` turns an effect without `at` into nothing. Each path is drawn
  // twice, wide in white and then narrower in colour, which leaves a light rim.
  const anchors = fx.map(({ at }) => at && `M${at[0] * 100} ${at[1] * 100}h0`).join('');
  return (
    <span className="idle-held">
      <svg className="marks" viewBox="0 0 100 100" strokeLinecap="round" aria-hidden="true">
        <path d={pivot} stroke="#fff" strokeWidth={6} />
        <path d={pivot} stroke="#d6246e" strokeWidth={3} />
        <path d={anchors} stroke="#fff" strokeWidth={9} />
        <path d={anchors} stroke="#1467d8" strokeWidth={6} />
      </svg>
    </span>
  );
}
