import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { useT } from '../../useT';
import { Tip } from '../kit/Tip';
import { useKeptFocus } from '../kit/useKeptFocus';
import { BreakSuggestionCard } from './BreakSuggestionCard';
import { Pet } from './Pet';
import { pickFocusStatus } from './pickFocusStatus';
import { Timer } from './Timer';
import { useAttachedTitle } from './useAttachedTitle';
import { useLockNotice } from './useLockNotice';

/** Near the panel's least height all is drawn a little smaller. */
const FIT = '[@media(max-height:870px)]:[zoom:0.82]';

export function FocusScreen() {
  const minimalist = useTovrin((state) => state.minimalist);
  useLockNotice();
  return (
    <div className={`flex h-full flex-col items-center justify-center ${minimalist ? '@container-[size]' : 'pb-4'}`}>
      {!minimalist && <PetBlock />}
      <Controls />
    </div>
  );
}

function PetBlock() {
  const t = useT();
  const status = useTovrin(pickFocusStatus);
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const title = useAttachedTitle();
  return (
    <div className="flex flex-col items-center">
      <div className="[@media(max-height:870px)]:[--fit:0.82]">
        <Pet />
      </div>
      <div className={`-mt-0.5 flex flex-col items-center text-center ${FIT}`}>
        <p className="font-medium text-lg/7 tracking-[-0.01em]" role="status">
          {t(status)}
        </p>
        {/* Its place is kept before the start, so that nothing moves then. */}
        {title !== undefined && (
          <Tip
            text={title}
            className={`wrap-anywhere mt-0.5 text-balance text-base text-muted ${focusing ? 'line-clamp-2' : 'invisible line-clamp-1'}`}
          >
            {t('today.workingOn')} {title}
          </Tip>
        )}
      </div>
    </div>
  );
}

function Controls() {
  const offer = useTovrin((state) => state.pendingBreak);
  const kind = useTovrin((state) => state.timer?.kind ?? null);
  const minimalist = useTovrin((state) => state.minimalist);
  const canLog = useTovrin(minimalistAllows('logBreak'));
  // Alone on the screen they fill its height, less the room for what comes in from below.
  const zoom = minimalist ? `clamp(0.5, (100cqh - ${canLog ? 120 : 40}px) / 680px, 1)` : undefined;
  return (
    <div
      className={`flex flex-col items-center ${minimalist ? '-top-3 relative' : `${FIT} mt-4.5 min-h-78.5`}`}
      style={{ zoom }}
      data-tour="focusControls"
      {...useKeptFocus(offer ?? kind)}
    >
      {offer ? <BreakSuggestionCard suggestion={offer} minimal={minimalist} /> : <Timer minimal={minimalist} />}
    </div>
  );
}
