import { type ComponentProps, Suspense } from 'react';
import { pageMode } from '../../start/mode';
import { type Tovrin, useTovrin } from '../../store/index';
import { onDemand } from '../onDemand';

const NudgeBubble = onDemand(async () => (await import('./NudgeBubble')).NudgeBubble);

/** The card that this window shows. On air the companion keeps it to itself: it stands among what others watch. */
export const shownBubble = ({ aiBubble, streamerMode }: Tovrin) =>
  streamerMode && pageMode() === 'companion' ? null : aiBubble;

/** Whether the pet wants to say something. */
export const usePetSpeaks = (): boolean =>
  useTovrin((state) => state.activeNudge !== null || shownBubble(state) !== null);

/** What it says, loaded when it first does. */
export const PetSays = (props: ComponentProps<typeof NudgeBubble>) =>
  usePetSpeaks() && (
    <Suspense>
      <NudgeBubble {...props} />
    </Suspense>
  );
