import { type ComponentProps, Suspense } from 'react';
import { shownBubble } from '../../store/bubbles';
import { useTovrin } from '../../store/index';
import { onDemand } from '../onDemand';

const NudgeBubble = onDemand(async () => (await import('./NudgeBubble')).NudgeBubble);

/** Whether the pet wants to say something. */
export const usePetSpeaks = (): boolean =>
  useTovrin((state) => state.activeNudge !== null || shownBubble(state) !== null);

/** The pet's bubble, loaded when it first speaks. */
export const PetSays = (props: ComponentProps<typeof NudgeBubble>) =>
  usePetSpeaks() && (
    <Suspense>
      <NudgeBubble {...props} />
    </Suspense>
  );
