import { Suspense } from 'react';
import type { PetLook } from '../../../../../shared/pet/look';
import type { Id } from '../../../store/company';
import { onDemand } from '../../onDemand';

export interface ProfileDialogProps {
  userId: Id;
  /** What whoever opens it knows already. */
  seed?: { name?: string; pet?: PetLook; online?: boolean };
  onClose: () => void;
  /** The user stands to them otherwise than before: what else shows that has to be read anew. */
  onChanged?: () => void;
}

const Profile = onDemand(async () => (await import('./Profile')).Profile);

/** Somebody's profile, as they show it to the user. */
export const ProfileDialog = (props: ProfileDialogProps) => (
  <Suspense>
    <Profile {...props} />
  </Suspense>
);
