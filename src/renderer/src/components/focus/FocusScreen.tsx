import { Suspense, useState } from 'react';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { useT } from '../../useT';
import { PetSays, usePetSpeaks } from '../bubbles/PetSays';
import { Tip } from '../kit/Tip';
import { useKeptFocus } from '../kit/useKeptFocus';
import { onDemand } from '../onDemand';
import { hasSessionCard, isInRoom, showsVillage } from '../rooms/inRoom';
import { BreakSuggestionCard } from './BreakSuggestionCard';
import { FocusStatus } from './FocusStatus';
import { Pet } from './Pet';
import { Pets } from './Pets';
import { Timer } from './Timer';
import { useAttachedTitle } from './useAttachedTitle';

const RoomStage = onDemand(async () => (await import('../rooms/RoomStage')).RoomStage);
const RoomLines = onDemand(async () => (await import('../rooms/RoomLines')).RoomLines);
const SessionCard = onDemand(async () => (await import('../rooms/SessionCard')).SessionCard);
const TypedLine = onDemand(async () => (await import('../pet/play/TypedLine')).TypedLine);

const StrangerSessionControls = onDemand(
  async () => (await import('../strangers/StrangerSessionControls')).StrangerSessionControls,
);

/**
 * How large all is drawn: smaller near the panel's least height, and so small that the longest texts have room. On a low
 * display the pet gives way, so that the rest can still be read: over a scene that stands on islands, and needs more.
 */
const FIT =
  '[--drawn:max(0.7,min(1,100cqh/675px))] [@media(max-height:870px)]:[--drawn:max(0.7,min(0.82,100cqh/675px))] [--rest:385px] in-data-scene:[--rest:411px] [--fit:min(var(--drawn),(100cqh-var(--rest)*var(--drawn))/240px)]';
const FITS = '[zoom:var(--drawn)]';

export function FocusScreen({ covered }: { covered: boolean }) {
  const village = useTovrin(showsVillage);
  if (!village) return <PetScreen covered={covered} />;
  return (
    <div className="focus-screen h-full">
      <Suspense>
        <RoomStage />
      </Suspense>
    </div>
  );
}

function PetScreen({ covered }: { covered: boolean }) {
  const minimalist = useTovrin((state) => state.minimalist);
  const speaks = usePetSpeaks();
  return (
    <div
      className={`focus-screen @container-[size] flex h-full flex-col items-center justify-center ${minimalist ? '' : 'pb-9 in-data-scene:pb-12'}`}
      {...useKeptFocus(speaks)}
    >
      {!minimalist && <PetBlock covered={covered} />}
      <Controls />
      {minimalist && <PetSays placement="bottom" />}
    </div>
  );
}

function PetBlock({ covered }: { covered: boolean }) {
  const t = useT();
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const sitting = useTovrin((state) => state.strangerPhase === 'sitting');
  const title = useAttachedTitle();
  const [line, setLine] = useState<string>();
  const inRoom = useTovrin(isInRoom);
  return (
    <div className={`flex flex-col items-center ${FIT}`}>
      <Pets>
        <Pet covered={covered} onLine={setLine} />
      </Pets>
      <div className={`focus-said island -mt-0.5 flex flex-col items-center text-center ${FITS}`}>
        <div
          className={`grid justify-items-center font-medium text-lg/7 tracking-[-0.01em] *:[grid-area:1/1] ${inRoom && !line ? 'sr-only' : ''}`}
        >
          <p className={line ? 'opacity-0' : ''} role="status">
            <FocusStatus />
          </p>
          {line && (
            // One that is long grows upwards, where there is room, and moves nothing.
            <div className="flex h-7 w-max min-w-full max-w-[100cqw] items-end text-balance *:flex-1">
              <Suspense>
                <TypedLine line={line} />
              </Suspense>
            </div>
          )}
        </div>
        {sitting && (
          <Suspense>
            <StrangerSessionControls />
          </Suspense>
        )}
        {/* Its place is kept before the start, so that nothing moves then. */}
        {title !== undefined && (
          <Tip
            text={title}
            className={`wrap-anywhere mt-0.5 text-balance text-base text-muted leading-[1.4] ${focusing ? 'line-clamp-2' : 'invisible line-clamp-1'}`}
          >
            {t('today.workingOn', { title })}
          </Tip>
        )}
        {inRoom && (
          <Suspense>
            <RoomLines />
          </Suspense>
        )}
      </div>
    </div>
  );
}

function Controls() {
  const offer = useTovrin((state) => state.pendingBreak);
  const session = useTovrin(hasSessionCard);
  const kind = useTovrin((state) => state.timer?.kind ?? null);
  const minimalist = useTovrin((state) => state.minimalist);
  const canLog = useTovrin(minimalistAllows('logBreak'));
  const speaks = usePetSpeaks();
  // Alone on the screen they fill its height, less the room for what stands or comes in below.
  const below = (canLog ? 96 : 16) + (speaks ? 100 : 24);
  const zoom = minimalist ? `clamp(0.47, (100cqh - ${below}px) / 680px, 1)` : undefined;
  return (
    <div
      className={`flex flex-col items-center ${minimalist ? '-top-3 relative' : `${FIT} ${FITS} mt-4.5 min-h-78.5`}`}
      style={{ zoom }}
      data-tour="focusControls"
      {...useKeptFocus(`${kind} ${session} ${offer !== null}`)}
    >
      {session ? (
        <Suspense>
          <SessionCard minimal={minimalist} />
        </Suspense>
      ) : offer ? (
        <BreakSuggestionCard suggestion={offer} minimal={minimalist} />
      ) : (
        <Timer minimal={minimalist} />
      )}
    </div>
  );
}
