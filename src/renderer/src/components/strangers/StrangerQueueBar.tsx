import { useRef } from 'react';
import { fmt } from '../../../../lib/clock';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { startTimer } from '../focus/timerActions';
import { Button } from '../kit/Button';
import { useBarMusic } from '../music/useBarMusic';
import { BottomBar } from '../panel/BottomBar';
import { useWait } from './useWait';
import { ExpiredActions, StopWaiting, WaitTitle } from './Waiting';
import './strangers.css';

interface StrangerQueueBarProps {
  collapsed: boolean;
}

/** The wait for a stranger along the foot of the panel, and afterwards that nobody has come. */
export function StrangerQueueBar({ collapsed }: StrangerQueueBarProps) {
  const t = useT();
  const { on, joined, clock } = useWait();
  const expired = useTovrin((state) => state.strangerExpired);
  const idle = useTovrin((state) => !state.timer?.kind);
  const place = useRef<HTMLDivElement>(null);
  const music = useBarMusic(place);
  if (!on && !expired) return null;
  const startFocus = () => void startTimer('focus', useTovrin.getState().focusLength);
  return (
    <BottomBar
      place={place}
      label={t('stranger.lobby.start')}
      height="--stranger-bar-h"
      collapsed={collapsed}
      className={`stranger-bar ${on ? '' : 'is-over'}`}
      popup={music.popup}
      onTuck={music.close}
    >
      <div className="bar-row">
        <span className={`dot ${on ? 'is-running' : ''}`} />
        <span className="bar-text" role={on ? undefined : 'status'}>
          <b>{on ? <WaitTitle joined={joined} /> : t('stranger.expired.title')}</b>
          <span className="muted">{t(on ? 'stranger.wait.body' : 'stranger.expired.body')}</span>
        </span>
        <span className="num">{on ? clock : fmt(expired?.waitedSeconds ?? 0)}</span>
        {music.button}
        <span className="stranger-answers">
          {on ? <StopWaiting joined={joined} /> : <ExpiredActions />}
          {on && !joined && idle && (
            <Button size="sm" onClick={startFocus}>
              {t('timer.startFocus')}
            </Button>
          )}
        </span>
      </div>
    </BottomBar>
  );
}
