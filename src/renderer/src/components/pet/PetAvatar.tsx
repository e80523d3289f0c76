import { initialOf } from '../../../../shared/letters';
import type { Emotion, PetLook } from '../../../../shared/pet/look';
import { useT } from '../../useT';
import { useMask } from '../kit/mask';
import { OthersPet } from './OthersPet';

interface PetAvatarProps {
  /** The look of their pet. Without one it is their first letter. */
  pet?: PetLook | null;
  /** Whose it is. Masked while the user is on air. */
  name?: string;
  size?: number;
  /** More room below the free pet, in units of its box, for what hangs down from it. */
  extraBottom?: number;
  expression?: Emotion;
}

/** Another person in small. */
export function PetAvatar({ pet, name = '', size = 36, extraBottom, expression }: PetAvatarProps) {
  const shown = useMask()(name);
  const { lang } = useT();
  if (pet) return <OthersPet {...{ pet, size, extraBottom, expression }} label={shown} />;
  return (
    <span
      className="avatar"
      style={{ width: size, height: size, background: `hsl(${hueFor(name)} 45% 40%)` }}
      aria-hidden="true"
    >
      {initialOf(shown, lang) || '🌱'}
    </span>
  );
}

/** The colour of a person, the same everywhere. */
export function hueFor(name: string): number {
  let sum = 0;
  for (const letter of name) sum += letter.charCodeAt(0);
  return sum % 360;
}
