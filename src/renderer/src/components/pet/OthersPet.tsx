import type { CSSProperties } from 'react';
import { colorScheme } from '../../../../shared/pet/colors';
import type { Emotion, PetLook, PetMood } from '../../../../shared/pet/look';
import { FreeFigure } from './FreeFigure';
import { inSteps } from './inSteps';
import { PetFrame } from './PetFrame';
import { PremiumBlob } from './PremiumBlob';
import { takeTurns } from './turns';

interface OthersPetProps {
  pet: PetLook;
  /** Pixels, or the whole of its parent. */
  size: number | 'fill';
  /** More room below the free pet, in units of its box, for what hangs down from it. */
  extraBottom?: number;
  mood?: PetMood;
  expression?: Emotion;
  /** Its name for those who cannot see it, as it may be shown. */
  label?: string;
}

/** So small, a pet needs fewer steps to move as smoothly. */
const MOTIONS = { '--floats': inSteps(8), '--breathes': inSteps(4) } as CSSProperties;

/** Among others, one that fills its place counts as this large. */
const FILLS = 90;

/** The pet of another person: it lives when it is its turn. */
export function OthersPet({ size, ...figure }: OthersPetProps) {
  const side = size === 'fill' ? '100%' : size;
  return (
    <span
      ref={takeTurns}
      className="avatar-pet"
      style={{ ...MOTIONS, width: side, height: side }}
      data-size={size === 'fill' ? FILLS : size}
    >
      <Figure size={size} {...figure} />
    </span>
  );
}

/** A thing that their look leaves out is not there: nothing of it is the user's own. */
function Figure({ pet, extraBottom = 0, mood = 'idle', expression, ...box }: OthersPetProps) {
  if (pet.skin === 'plus') {
    const { plusColor = '', plusHat = '', plusGlasses = '', plusHatColor = '', plusOthersColor = '' } = pet;
    const wears = {
      color: plusColor,
      hat: plusHat,
      glasses: plusGlasses,
      hatColor: plusHatColor,
      glassesColor: plusOthersColor,
    };
    return <PremiumBlob {...box} mood={mood} expression={expression} wears={wears} />;
  }
  const { eyes, mouth, accessory } = pet;
  const scheme = colorScheme(pet.color ?? '');
  return (
    <PetFrame {...box} mood={mood} skin="free" glow={scheme.glow}>
      <FreeFigure
        className={`blob blob-${mood}`}
        view={`10 -10 220 ${220 + extraBottom}`}
        {...{ scheme, eyes, mouth, accessory, mood, expression }}
      />
    </PetFrame>
  );
}
