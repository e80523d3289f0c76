import { Suspense } from 'react';
import type { PetLook } from '../../../../../shared/pet/look';
import type { Id } from '../../../../../shared/read';
import { onDemand } from '../../onDemand';

export interface ProfileDialogProps {
  userId: Id;
  /** The facts that the opener knows already. */
  seed?: { name?: string; pet?: PetLook; online?: boolean };
  onClose: () => void;
  /** The user stands to them otherwise than before: other screens that show that have to read it anew. */
  onChanged?: () => void;
}

const Profile = onDemand(async () => (await import('./Profile')).Profile);

/** Somebody's profile, as they show it to the user. */
export const ProfileDialog = (props: ProfileDialogProps) => (
  <Suspense>
    <Profile {...props} />
  </Suspense>
);
