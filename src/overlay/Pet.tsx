import { memo } from 'react';
import { FreeBlob } from '../renderer/src/components/pet/FreeBlob';
import { PremiumBlob } from '../renderer/src/components/pet/PremiumBlob';
import { DEFAULT_COSMETICS, type PetLook, type PetMood } from '../shared/pet/look';
import type { TimerKind } from '../shared/timer';

export const moodOf = (kind: TimerKind | null): PetMood =>
  kind === 'focus' ? 'focused' : kind === 'break' ? 'resting' : 'idle';

const PLAIN = DEFAULT_COSMETICS;

/**
 * The streamer's own. Nobody is ever near it, and yet it never rests: viewers watch. Its place stays empty until a page has
 * said how it looks: they would see another one whenever the program starts.
 */
export const Pet = memo(function Pet({ look, mood }: { look: PetLook | null; mood: PetMood }) {
  if (!look) return <span className="ov-pet" />;
  const { skin, color, eyes, mouth, accessory, ...plus } = look;
  return (
    <span className="ov-pet">
      {skin === 'plus' ? (
        <PremiumBlob
          size="fill"
          mood={mood}
          wears={{
            color: plus.plusColor ?? PLAIN.plusColor,
            hat: plus.plusHat ?? PLAIN.plusHat,
            glasses: plus.plusGlasses ?? PLAIN.plusGlasses,
            hatColor: plus.plusHatColor ?? PLAIN.plusHatColor,
            glassesColor: plus.plusOthersColor ?? PLAIN.plusOthersColor,
          }}
        />
      ) : (
        <FreeBlob
          size="fill"
          mood={mood}
          color={color ?? PLAIN.blobColor}
          eyes={eyes ?? PLAIN.eyes}
          mouth={mouth ?? PLAIN.mouth}
          accessory={accessory ?? PLAIN.accessory}
        />
      )}
    </span>
  );
});
