import { useTovrin } from '../../store/index';
import { targetOf } from '../../store/settlement';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';
import { LinkSlash } from '../kit/namedIcons';
import { useKeptFocus } from '../kit/useKeptFocus';
import { BreakSuggestionCard } from './BreakSuggestionCard';
import { Pet } from './Pet';
import { pickFocusStatus } from './pickFocusStatus';
import { Timer } from './Timer';
import { useLockNotice } from './useLockNotice';

/** Near the panel's least height all is drawn a little smaller. */
const FIT = 'flex flex-col items-center [@media(max-height:870px)]:[zoom:0.82]';

export function FocusScreen() {
  const minimalist = useTovrin((state) => state.minimalist);
  useLockNotice();
  return (
    <div className="flex h-full flex-col items-center justify-center pb-4">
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
    <div className={FIT}>
      <Pet />
      <p className="-mt-0.5 text-center font-medium text-lg/7 tracking-[-0.01em]" role="status">
        {t(status)}
      </p>
      {focusing && title !== undefined && (
        <p className="mt-0.5 text-center text-base text-muted">
          {t('today.workingOn')} {title}
        </p>
      )}
    </div>
  );
}

function Controls() {
  const t = useT();
  const minimalist = useTovrin((state) => state.minimalist);
  const offer = useTovrin((state) => state.pendingBreak);
  const kind = useTovrin((state) => state.timer?.kind ?? null);
  const title = useAttachedTitle();
  return (
    <div className={`${FIT} mt-4.5`} data-tour="focusControls" {...useKeptFocus(offer ?? kind)}>
      {offer ? <BreakSuggestionCard suggestion={offer} /> : <Timer minimal={minimalist} />}
      {!offer && !kind && title !== undefined && (
        <p className="flex items-center gap-1 text-muted">
          {t('focus.attachedTo')} {title}
          <IconButton
            label={t('focus.detachTooltip')}
            className="small"
            onClick={() => useTovrin.getState().setActive(null)}
          >
            <LinkSlash size={14} />
          </IconButton>
        </p>
      )}
    </div>
  );
}

/** The open task or step that a focus is for. */
const useAttachedTitle = (): string | undefined =>
  useTovrin(({ tasks, activeId }) => {
    const item = targetOf(tasks, activeId);
    return item?.chunk ? `${item.task.title} · ${item.chunk.title}` : item?.task.title;
  });
