/*
 * Shows the open period in a bar at the foot of the panel: its time, the task in hand, the
 * company, and buttons to pause, resume or stop. All of that is read from the store, and the
 * buttons act through the timer actions. What the bar keeps itself is a pending question: when a
 * pause or stop would leave others, LeaveRoom takes the place of the buttons, and the action runs
 * only after a yes.
 */
import { type CSSProperties, Suspense, useRef, useState } from 'react';
import { fmt } from '../../../../lib/clock';
import { clamp } from '../../../../shared/read';
import type { TimerKind } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { awaitsStranger } from '../../store/strangers';
import { findItem } from '../../store/taskList';
import { usePalette } from '../../usePalette';
import { useT } from '../../useT';
import { leaveAnd, leavesOthers, pauseTimer, resumeTimer, stopTimer } from '../focus/timerActions';
import { Button } from '../kit/Button';
import { useBackHandler } from '../kit/backHandler';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Press } from '../kit/Press';
import { useBarMusic } from '../music/useBarMusic';
import { onDemand } from '../onDemand';
import { AvatarBackground } from '../scenes/AvatarBackground';
import { useSceneActive } from './Backdrop';
import { BannerCompany } from './BannerCompany';
import { BottomBar } from './BottomBar';
import { TaskTicker } from './TaskTicker';
import { useWays } from './ways';

/**
 * Fetched when it is first drawn. The Suspense around it has no fallback, so the chip's place
 * stays empty until the code is there.
 */
const StrangerBannerChip = onDemand(async () => (await import('../strangers/StrangerBannerChip')).StrangerBannerChip);

interface FocusBannerProps {
  collapsed: boolean;
  onGoToFocus: () => void;
}

/** Follows the open period, and steers it, while the focus tab is out of sight. */
export function FocusBanner({ collapsed, onGoToFocus }: FocusBannerProps) {
  const t = useT();
  const timer = useTovrin((state) => state.timer);
  // A step is named with its task, as in "Essay › Draft", and a task alone by its title. With no
  // active item the result is undefined, and the ticker is left out. As a string it compares by
  // value, so other changes to the list do not redraw the bar.
  const working = useTovrin(({ tasks, activeId }) => {
    const { task, chunk } = findItem(tasks, activeId) ?? {};
    return chunk ? `${task?.title} › ${chunk.title}` : task?.title;
  });
  const waiting = useTovrin(awaitsStranger);
  // Shared by the music popup and the bar, so that both mean the same element.
  const place = useRef<HTMLDivElement>(null);
  const music = useBarMusic(place);
  // The action that waits for a yes, or undefined while nothing is asked. The row of buttons is
  // hidden meanwhile, not unmounted, so its parts keep their state.
  const [leaving, setLeaving] = useState<'pause' | 'stop'>();
  const timeless = useTovrin(({ groupRoom }) => groupRoom?.kind === 'timeless');
  // Has to stay below the hooks: a period that opens or ends would otherwise change how many of
  // them run.
  if (!timer?.kind) return null;

  const { kind, total, isRunning } = timer;
  // The store's value can drop below zero, and -1 has to read as 0:00. The strip uses the same
  // figure: with 1800 of 3000 seconds left it is 40% wide. A total of 0 would divide by zero, so
  // it gets the flowing strip instead.
  const remaining = Math.max(0, timer.remaining);
  // Focus in a timeless room counts up: 1800 left of 3000 shows 1200 seconds, or 20:00. A break
  // there still counts down.
  const shown = kind === 'focus' && timeless ? Math.max(0, total - remaining) : remaining;
  const label = t(kind === 'focus' ? 'focus.banner.focusing' : 'focus.banner.onBreak');
  return (
    <BottomBar
      place={place}
      label={label}
      height="--focus-banner-h"
      collapsed={collapsed}
      className="banner"
      style={{ '--tint': `var(--color-${kind})` } as CSSProperties}
      popup={music.popup}
      onTuck={music.close}
    >
      <BannerSky kind={kind} hold={collapsed} />
      <div className="strip">
        {total > 0 ? (
          <i style={{ width: `${clamp(1 - remaining / total, 0, 1) * 100}%` }} />
        ) : (
          <i className="flowing" />
        )}
      </div>
      {leaving && (
        <LeaveRoom
          how={leaving}
          onYes={() => {
            // The question goes first. The next line still has the choice, because `leaving` is a
            // constant of this render and the reset shows only in the next one.
            setLeaving(undefined);
            void leaveAnd(leaving);
          }}
          onNo={() => setLeaving(undefined)}
        />
      )}
      <div className="bar-row" hidden={leaving !== undefined}>
        <Press
          className="banner-main"
          tip={t('focus.banner.tooltip')}
          aria-description={t('focus.banner.tooltip')}
          onClick={onGoToFocus}
        >
          <span className="banner-said">
            <span className="now">
              <span className={`dot ${isRunning ? 'is-running' : ''}`} />
              <b>{isRunning ? label : `${label} · ${t('focus.banner.paused')}`}</b>
              <span className="num">{fmt(shown)}</span>
            </span>
            {kind === 'focus' && <BannerCompany />}
          </span>
          {kind === 'focus' && working && <TaskTicker text={working} />}
        </Press>
        {kind === 'focus' && <ToRoom />}
        {waiting && (
          <Suspense>
            <StrangerBannerChip />
          </Suspense>
        )}
        {music.button}
        <IconButton
          label={t(isRunning ? 'timer.pause' : 'timer.resume')}
          className="round"
          onClick={isRunning ? () => (leavesOthers() ? setLeaving('pause') : pauseTimer()) : resumeTimer}
        >
          <Icon name={isRunning ? 'pause' : 'focus_now'} size={16} strokeWidth={2.2} />
        </IconButton>
        <IconButton
          label={t('timer.stop')}
          icon="stop"
          className="round"
          onClick={() => (leavesOthers() ? setLeaving('stop') : stopTimer())}
        />
      </div>
    </BottomBar>
  );
}

/** To the group in whose room the user sits. */
function ToRoom() {
  const t = useT();
  // Undefined outside a group's room, and then there is no button.
  const group = useTovrin(({ groupRoom }) => groupRoom?.groupId);
  const toSocial = useWays().wayTo('social');
  if (group === undefined) return null;
  return (
    <IconButton
      label={t('focus.inGroupTip')}
      icon="groups"
      className="round"
      onClick={() => toSocial({ group, at: 'sessions' })}
    />
  );
}

/** In the bar's own place, as high as its words need it. */
function LeaveRoom({ how, onYes, onNo }: { how: 'pause' | 'stop'; onYes: () => void; onNo: () => void }) {
  const t = useT();
  const pauses = how === 'pause';
  // A step back counts as staying, the same as the button that has the keyboard from the start.
  useBackHandler(true, onNo);
  return (
    <div className="bar-row bar-question" role="alertdialog" aria-label={t('room.leaveTitle')}>
      <p>{t(pauses ? 'room.leaveBodyPause' : 'room.leaveBodyStop')}</p>
      <Button size="sm" look="bare" autoFocus onClick={onNo}>
        {t('room.stay')}
      </Button>
      <Button size="sm" look="danger" onClick={onYes}>
        {t(pauses ? 'room.leavePause' : 'room.leaveStop')}
      </Button>
    </div>
  );
}

/** In dark themes the sky goes on in the bar. Where a scene stands in its place, it does not. */
function BannerSky({ kind, hold }: { kind: TimerKind; hold: boolean }) {
  const { light } = usePalette();
  const scene = useSceneActive();
  const moves = useTovrin(minimalistAllows('bgMotion'));
  // The bar keeps its plain ground in a light theme or over a scene. Elsewhere the sky is drawn,
  // but without ring and particles when minimalist mode rules out background motion.
  if (light || scene) return null;
  return (
    <AvatarBackground
      state={kind}
      className="banner-sky"
      centerY={0.5}
      disableRing={!moves}
      disableParticles={!moves}
      hold={hold}
    />
  );
}
