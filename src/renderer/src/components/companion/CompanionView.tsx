import { useEffect } from 'react';
import { clamp } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { MAX_BREAK_MINUTES, MAX_FOCUS_MINUTES } from '../../store/preferences';
import { useT } from '../../useT';
import { PetSays, usePetSpeaks } from '../bubbles/PetSays';
import { useDraft } from '../focus/useDraft';
import { useLockNotice } from '../focus/useLockNotice';
import { Tip } from '../kit/Tip';
import { useWindowSize } from '../kit/useWindowSize';
import { CompanionOutdatedLine } from './CompanionOutdatedLine';
import { CompanionPet } from './CompanionPet';
import { ControlBar } from './ControlBar';
import { PopoutTimerRing } from './PopoutTimerRing';
import { usePresence } from './usePresence';
import { useWindowDrag, useWindowResize } from './useWindowHandles';

/** Height of the strip above the stage. */
const STRIP = 40;

/** Longer periods are started in the panel. */
const MOST = { focus: MAX_FOCUS_MINUTES, break: MAX_BREAK_MINUTES };

/** The small window that lies on the desktop: the pet, or only the time, and above it what steers the timer. */
export function CompanionView() {
  const t = useT();
  const minimalist = useTovrin((state) => state.minimalist);
  const speaks = usePetSpeaks();
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const pinned = useTovrin((state) => state.popoutPin !== 'off');
  const draft = useDraft(MOST);
  const { near, part, keys } = usePresence();
  const drag = useWindowDrag();
  const resize = useWindowResize();
  const stage = useWindowSize().height - STRIP;
  // In a small window the bar is drawn smaller, so that it leaves room for what stands below it.
  const scale = 0.82 + 0.18 * clamp((stage - 210) / 130, 0, 1);
  useEffect(() => window.api.window.setPopoutView('pet'), []);
  useLockNotice();
  return (
    <main className="h-full overflow-hidden">
      <div className="grid place-items-center px-2" style={{ height: STRIP }}>
        <CompanionOutdatedLine />
      </div>
      <div className="relative" style={{ height: stage }}>
        <div className={`companion-grip ${speaks && !minimalist ? 'is-aside' : ''}`} {...drag} {...part} />
        {!minimalist && <CompanionPet />}
        {minimalist &&
          (speaks && !focusing ? (
            <div className="companion-middle">
              <PetSays centered />
            </div>
          ) : (
            <PopoutTimerRing idleDraft={draft.minutes} />
          ))}
        {(minimalist || !speaks) && (
          <div className={`companion-bar ${near || pinned ? '' : 'opacity-0'}`} style={{ scale }} {...part} {...keys}>
            <ControlBar draft={draft} near={near} />
          </div>
        )}
        <Tip text={t('companion.dragResize')} className={`resize-grip ${near ? '' : 'opacity-0'}`}>
          <span {...resize} {...part} />
        </Tip>
      </div>
    </main>
  );
}
