import { type ComponentType, Suspense, useState } from 'react';
import { type Tovrin, useTovrin } from '../store/index';
import { isLegalGateOpen } from '../store/legalGate';
import { ByItself } from './kit/byItself';
import { onDemand } from './onDemand';
import { useCalmMoment } from './useCalmMoment';

/** A layer over the frame of the main window, whatever page the user is on. */
export interface Layer {
  /** The window that has it; without it, both. */
  in?: 'panel' | 'companion';
  /**
   * When there is first something to show. Only then is the layer loaded; from there on it stays, and decides by itself
   * when it shows. Without it, it is loaded once the page is ready and nothing else goes on.
   */
  from?: (state: Tovrin) => boolean;
  /** The user has asked for it; all else comes by itself. */
  asked?: boolean;
  /** Goes away while a story fills the window. */
  yieldsToStory?: boolean;
  /** A user who is being welcomed sees it too. All else waits until they know the program. */
  inWelcome?: boolean;
  Layer: ComponentType;
}

/** A line for each. The order decides only between layers of one level: the later lies on top. */
const LAYERS: readonly Layer[] = [
  {
    inWelcome: true,
    from: (state) => state.syncPurgedPrompt !== null,
    Layer: onDemand(async () => (await import('./global/SyncPurgedDialog')).SyncPurgedDialog),
  },
  {
    inWelcome: true,
    from: ({ clientCompat }) => clientCompat?.status === 'unsupported',
    Layer: onDemand(async () => (await import('./global/ForcedUpdateDialog')).ForcedUpdateDialog),
  },
  {
    inWelcome: true,
    in: 'panel',
    from: isLegalGateOpen,
    yieldsToStory: true,
    Layer: onDemand(async () => (await import('./global/LegalGate')).LegalGate),
  },
  {
    in: 'companion',
    from: isLegalGateOpen,
    Layer: onDemand(async () => (await import('./global/LegalGateCompanion')).LegalGateCompanion),
  },
  {
    from: (state) => state.leftUnanswered !== null,
    Layer: onDemand(async () => (await import('./global/LeftRoomToast')).LeftRoomToast),
  },
  {
    from: (state) => state.cancelledElsewhere,
    Layer: onDemand(async () => (await import('./global/CancelledToast')).CancelledToast),
  },
  {
    asked: true,
    from: (state) => state.leavingRoom !== null,
    Layer: onDemand(async () => (await import('./rooms/LeaveRoomQuestion')).LeaveRoomQuestion),
  },
  {
    from: (state) => state.sessionGoneAt > 0,
    Layer: onDemand(async () => (await import('./rooms/SessionGoneToast')).SessionGoneToast),
  },
  {
    from: (state) => state.musicNotice !== null,
    Layer: onDemand(async () => (await import('./music/MusicOfflineToast')).MusicOfflineToast),
  },
  {
    from: ({ cofocus: { incoming, session }, cofocusCheer }) =>
      incoming.length > 0 || (session !== null && session.phase !== 'active') || cofocusCheer !== null,
    Layer: onDemand(async () => (await import('./social/cofocus/CofocusInviteCard')).CofocusInviteCard),
  },
  {
    from: (state) => state.strangerPhase === 'matched',
    Layer: onDemand(async () => (await import('./strangers/StrangerMatchDialog')).StrangerMatchDialog),
  },
  {
    in: 'companion',
    from: (state) => state.strangerExpired !== null,
    Layer: onDemand(async () => (await import('./strangers/StrangerExpiredCard')).StrangerExpiredCard),
  },
  {
    from: (state) => state.strangerLeft !== null,
    Layer: onDemand(async () => (await import('./strangers/StrangerLeftToast')).StrangerLeftToast),
  },
  {
    from: (state) => state.strangerLimit !== null,
    Layer: onDemand(async () => (await import('./strangers/LimitCard')).StrangerLimitDialog),
  },
  {
    in: 'panel',
    from: (state) => state.serverUnreachable,
    yieldsToStory: true,
    Layer: onDemand(async () => (await import('./global/ServerUnreachableDrawer')).ServerUnreachableDrawer),
  },
  {
    in: 'panel',
    from: (state) => state.reflection !== null,
    yieldsToStory: true,
    Layer: onDemand(async () => (await import('./global/ReflectionCard')).ReflectionCard),
  },
  {
    in: 'panel',
    from: (state) => state.timeOffWelcome !== null,
    Layer: onDemand(async () => (await import('./prompts/TimeOffWelcome')).TimeOffWelcome),
  },
  {
    in: 'panel',
    from: (state) => state.timeOffReturn !== null,
    Layer: onDemand(async () => (await import('./prompts/TimeOffReturnPrompt')).TimeOffReturnPrompt),
  },
  {
    in: 'panel',
    from: (state) => state.petNameModeratedNotice !== null,
    Layer: onDemand(async () => (await import('./prompts/PetNameModeratedPrompt')).PetNameModeratedPrompt),
  },
  {
    in: 'panel',
    from: (state) => state.tierCeremony !== null,
    yieldsToStory: true,
    Layer: onDemand(async () => (await import('./celebrations/TierUpCeremony')).TierUpCeremony),
  },
  {
    in: 'panel',
    from: (state) => state.levelCeremony !== null,
    yieldsToStory: true,
    Layer: onDemand(async () => (await import('./celebrations/LevelUpCeremony')).LevelUpCeremony),
  },
  {
    in: 'panel',
    yieldsToStory: true,
    Layer: onDemand(async () => (await import('./celebrations/Celebrations')).Celebrations),
  },
  {
    in: 'panel',
    from: (state) => state.aiFeedbackPrompt !== null,
    Layer: onDemand(async () => (await import('./prompts/AiFeedbackPrompt')).AiFeedbackPrompt),
  },
  {
    in: 'panel',
    from: (state) => state.churnPrompt !== null,
    Layer: onDemand(async () => (await import('./prompts/ChurnPrompt')).ChurnPrompt),
  },
  {
    in: 'panel',
    from: ({ account }) => account?.signedIn === true && !account.founder,
    Layer: onDemand(async () => (await import('./prompts/NpsPrompt')).NpsPrompt),
  },
  {
    in: 'panel',
    from: ({ account }) => account?.signedIn === true && account.founder,
    Layer: onDemand(async () => (await import('./prompts/PulsePrompt')).PulsePrompt),
  },
];

/** Something that is loaded when it is first needed. */
export function Later({ from, asked = false, yieldsToStory = false, inWelcome = false, Layer }: Layer) {
  const calm = useCalmMoment();
  const wanted = useTovrin((state) => (from ? from(state) : calm));
  const yields = useTovrin(({ storyOpen, onboarded }) => (storyOpen && yieldsToStory) || !(onboarded || inWelcome));
  const [there, setThere] = useState(false);
  if (wanted && !there) setThere(true);
  return there && !yields ? (
    <ByItself value={!asked}>
      <Suspense>
        <Layer />
      </Suspense>
    </ByItself>
  ) : null;
}

/** For the page that is ready: nobody waits for a layer. */
export const Layers = ({ mode }: { mode: 'panel' | 'companion' }) =>
  LAYERS.filter((layer) => !layer.in || layer.in === mode).map((layer, n) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the table never changes.
    <Later key={n} {...layer} />
  ));
