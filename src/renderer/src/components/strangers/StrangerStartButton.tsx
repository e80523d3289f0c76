import { Suspense, useState } from 'react';
import { useTovrin } from '../../store/index';
import { isLegalGateOpen } from '../../store/legalGate';
import type { StrangerBlock } from '../../strangers/availability';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { useBusy } from '../kit/useBusy';
import { onDemand } from '../onDemand';
import { findStranger } from './actions';
import { introSeen } from './intro';
import { useStrangerBlock } from './useStrangerBlock';

const Blocked = onDemand(async () => (await import('./startDialogs')).Blocked);
const Intro = onDemand(async () => (await import('./startDialogs')).Intro);
const Length = onDemand(async () => (await import('./startDialogs')).Length);

type Open = 'intro' | 'length' | { blocked: StrangerBlock };

interface StrangerStartButtonProps {
  className: string;
  /** Size of its drawing, in px. */
  glyph?: number;
}

/** The way to a focus beside somebody unknown. A press tells the reason when it is barred. */
export function StrangerStartButton({ className, glyph = 16 }: StrangerStartButtonProps) {
  const t = useT();
  const reason = useStrangerBlock();
  const held = useTovrin(isLegalGateOpen);
  const [open, setOpen] = useState<Open | null>(null);
  const { busy, run } = useBusy();
  const isBlocked = typeof open === 'object' && open?.blocked;
  if (isBlocked && isBlocked !== reason) setOpen(null);

  const label = t('stranger.lobby.start');
  const press = () => {
    if (busy || held) return;
    const isNew = !useTovrin.getState().account?.signedIn && !introSeen();
    if (reason) setOpen({ blocked: reason });
    else setOpen(isNew ? 'intro' : 'length');
  };
  const close = () => setOpen(null);
  return (
    <>
      <IconButton
        label={reason ? `${label}: ${t(`stranger.blocked.${reason}`)}` : label}
        className={`${className} ${reason ? 'is-barred' : ''}`}
        // It still takes presses: they explain why.
        aria-disabled={reason !== undefined || busy || undefined}
        onClick={press}
      >
        <Icon name="stranger" size={glyph} />
      </IconButton>
      <Suspense>
        {isBlocked && <Blocked reason={isBlocked} onWorking={() => setOpen('length')} onClose={close} />}
        {open === 'intro' && <Intro onContinue={() => setOpen('length')} onClose={close} />}
        {open === 'length' && <Length onFind={(minutes) => run(() => findStranger(minutes))} onClose={close} />}
      </Suspense>
    </>
  );
}
