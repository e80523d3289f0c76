import { useState } from 'react';
import { whole } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { MAX_FOCUS_MINUTES, MIN_MINUTES } from '../../store/preferences';
import { type StrangerBlock, strangerBlockOpens } from '../../strangers/availability';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Slider } from '../kit/Slider';
import { markIntroSeen } from './intro';
import { StrangerDialog } from './StrangerDialog';

interface BlockedProps {
  reason: StrangerBlock;
  /** Today is a working day after all. */
  onWorking: () => void;
  onClose: () => void;
}

/** Says why nobody can be looked for now, and what helps. */
export function Blocked({ reason, onWorking, onClose }: BlockedProps) {
  const t = useT();
  const title = t('stranger.lobby.start');
  const show = () => {
    onClose();
    useTovrin.getState().setNavTo('focus');
  };
  const work = async () => {
    onClose();
    await useTovrin.getState().workTodayOverride();
    onWorking();
  };
  return (
    <StrangerDialog title={title} onClose={onClose}>
      {(close) => (
        <>
          <p>{t(`stranger.blocked.${reason}`)}</p>
          <footer>
            <Button look="bare" onClick={close}>
              {t('common.close')}
            </Button>
            {strangerBlockOpens(reason) && (
              <Button look="main" onClick={show}>
                {t('stranger.blocked.open')}
              </Button>
            )}
            {reason === 'timeOff' && (
              <Button look="main" onClick={() => void work().catch(() => undefined)}>
                {t('stranger.length.confirmResting')}
              </Button>
            )}
          </footer>
        </>
      )}
    </StrangerDialog>
  );
}

interface IntroProps {
  onContinue: () => void;
  onClose: () => void;
}

/** Tells guests once how it goes, and what is seen of them. */
export function Intro({ onContinue, onClose }: IntroProps) {
  const t = useT();
  const title = t('stranger.lobby.start');
  const goOn = () => {
    markIntroSeen();
    onContinue();
  };
  return (
    <StrangerDialog title={title} onClose={onClose}>
      {(close) => (
        <>
          <p>{t('stranger.intro.body')}</p>
          <p>{t('stranger.intro.guest')}</p>
          <footer>
            <Button look="bare" onClick={close}>
              {t('common.cancel')}
            </Button>
            <Button look="main" onClick={goOn}>
              {t('stranger.intro.continue')}
            </Button>
          </footer>
        </>
      )}
    </StrangerDialog>
  );
}

interface LengthProps {
  onFind: (minutes: number) => void;
  onClose: () => void;
}

/** How long the user wants to sit. */
export function Length({ onFind, onClose }: LengthProps) {
  const t = useT();
  const usual = useTovrin((state) => state.focusLength);
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const [draft, setDraft] = useState({ usual, minutes: usual });
  if (draft.usual !== usual) setDraft({ usual, minutes: usual });
  const minutes = whole(draft.minutes, MIN_MINUTES, MAX_FOCUS_MINUTES, MIN_MINUTES);
  const title = t('stranger.length.title');
  return (
    <StrangerDialog title={title} onClose={onClose}>
      {(close) => (
        <>
          <p>{t('stranger.length.body')}</p>
          <div className="stranger-minutes">
            <Slider
              label={title}
              value={minutes}
              min={MIN_MINUTES}
              max={MAX_FOCUS_MINUTES}
              aria-valuetext={t('stranger.lobby.minutes', { minutes })}
              onChange={(chosen) => setDraft({ usual, minutes: chosen })}
            />
            <b>{t('stranger.lobby.minutes', { minutes })}</b>
          </div>
          {focusing && <p className="stranger-note">{t('stranger.length.focusing')}</p>}
          <p className="stranger-note">{t(signedIn ? 'stranger.intro.account' : 'stranger.intro.guest')}</p>
          <footer>
            <Button look="bare" onClick={close}>
              {t('common.cancel')}
            </Button>
            <Button
              look="main"
              onClick={() => {
                close();
                onFind(minutes);
              }}
            >
              {t('stranger.length.confirm')}
            </Button>
          </footer>
        </>
      )}
    </StrangerDialog>
  );
}
