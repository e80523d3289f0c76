import type { CSSProperties } from 'react';
import { colorScheme } from '../../../../shared/pet/colors';
import type { Emotion, PetLook } from '../../../../shared/pet/look';
import { useMask } from '../kit/mask';
import { FreeFigure } from './FreeFigure';
import { inSteps } from './inSteps';
import { PetFrame } from './PetFrame';
import { PremiumBlob } from './PremiumBlob';
import { takeTurns } from './turns';

interface PetAvatarProps {
  /** What their pet looks like. Without one it is their first letter. */
  pet?: PetLook | null;
  /** Whose it is. Masked while the user is on air. */
  name?: string;
  size?: number;
  /** More room below the free pet, in units of its box, for what hangs down from it. */
  extraBottom?: number;
  expression?: Emotion;
}

/** So small, a pet needs fewer steps to move as smoothly. */
const MOTIONS = { '--floats': inSteps(8), '--breathes': inSteps(4) } as CSSProperties;

/** Another person in small. */
export function PetAvatar({ pet, name = '', size = 36, extraBottom, expression }: PetAvatarProps) {
  const shown = useMask()(name);
  const box = { width: size, height: size };
  if (pet) {
    return (
      <span ref={takeTurns} className="avatar-pet" style={{ ...MOTIONS, ...box }} data-size={size}>
        <OthersPet {...{ pet, size, extraBottom, expression }} label={shown} />
      </span>
    );
  }
  const [first] = shown.trimStart();
  return (
    <span className="avatar" style={{ ...box, background: `hsl(${hueFor(name)} 45% 40%)` }} aria-hidden="true">
      {first ? first.toUpperCase() : '🌱'}
    </span>
  );
}

interface OthersPetProps extends Pick<PetAvatarProps, 'extraBottom' | 'expression'> {
  pet: PetLook;
  size: number;
  label: string;
}

/** What their look leaves out is not there: nothing of it is the user's own. */
function OthersPet({ pet, extraBottom = 0, expression, ...box }: OthersPetProps) {
  if (pet.skin === 'plus') {
    const { plusColor = '', plusHat = '', plusGlasses = '', plusHatColor = '', plusOthersColor = '' } = pet;
    const wears = {
      color: plusColor,
      hat: plusHat,
      glasses: plusGlasses,
      hatColor: plusHatColor,
      glassesColor: plusOthersColor,
    };
    return <PremiumBlob {...box} mood="idle" expression={expression} wears={wears} />;
  }
  const { eyes, mouth, accessory } = pet;
  const scheme = colorScheme(pet.color ?? '');
  return (
    <PetFrame {...box} mood="idle" skin="free" glow={scheme.glow}>
      <FreeFigure
        className="blob blob-idle"
        view={`10 -10 220 ${220 + extraBottom}`}
        {...{ scheme, eyes, mouth, accessory, expression }}
      />
    </PetFrame>
  );
}

/** The colour of a person, the same everywhere. */
export function hueFor(name: string): number {
  let sum = 0;
  for (const letter of name) sum += letter.charCodeAt(0);
  return sum % 360;
}
