import { useMask } from '../kit/mask';

interface PetAvatarProps {
  /** Whose it is. Masked while the user is on air. */
  name?: string;
  size?: number;
}

/** Another person in small. Seam: their pet, as soon as somebody's look is shown. Without one it is their first letter. */
export function PetAvatar({ name = '', size = 36 }: PetAvatarProps) {
  const shown = useMask()(name).trimStart();
  const [first] = shown;
  return (
    <span
      className="avatar"
      style={{ width: size, height: size, background: `hsl(${hueFor(name)} 45% 40%)` }}
      aria-hidden="true"
    >
      {first ? first.toUpperCase() : '🌱'}
    </span>
  );
}

/** The colour of a person, the same everywhere. */
export function hueFor(name: string): number {
  let sum = 0;
  for (const letter of name) sum += letter.charCodeAt(0);
  return sum % 360;
}
