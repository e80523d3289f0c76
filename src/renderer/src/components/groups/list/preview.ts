import type { ComponentType } from 'react';
import type { Group } from '../group';

export interface PublicGroupProps {
  card: Group;
  onClose: () => void;
  /** The user is in the group that the service has answered with. */
  onJoined: (answer: unknown) => void;
}

/** Looks into a public group before joining it. Seam: until it is there, the list only offers to join. */
export const preview: { readonly Dialog?: ComponentType<PublicGroupProps> } = {};
