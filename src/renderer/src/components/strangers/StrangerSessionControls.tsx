import { useState } from 'react';
import { fmt } from '../../../../lib/clock';
import { heldCeiling } from '../../../../shared/credit';
import { sentenceGap } from '../../../../shared/joined';
import { othersPetLook, readPetLook } from '../../../../shared/pet/look';
import { STRANGER_BLOCK_MAX_MINUTES } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import { addTimeLimits, REFUSED } from '../../strangers/addTime';
import type { HeldPlace } from '../../strangers/page';
import { holdLeft, type StrangerRow, strangerRow } from '../../strangers/row';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { PrivateLine } from '../kit/Private';
import { type ToastType, useToast } from '../kit/toasts';
import { useBusy } from '../kit/useBusy';
import { useKeptFocus } from '../kit/useKeptFocus';
import { useTickingNow } from '../kit/useTickingNow';
import { ConfirmDialog } from '../social/friends/ConfirmDialog';
import { StrangerAddTimeDialog } from './AddTimeDialog';
import { leaveStranger } from './actions';
import './strangers.css';

/** Under the status line, while the user sits beside a stranger: how the other one is, and what can be done. */
export function StrangerSessionControls() {
  const phase = useTovrin((state) => state.strangerPhase);
  const session = useTovrin((state) => state.cofocus.session);
  const seat = useTovrin((state) => state.strangerSeat);
  const now = useTickingNow(typeof seat?.heldFor === 'number', 1000);
  const heldLeft = holdLeft(seat, Math.max(now, seat?.heldAt ?? 0));
  const row = strangerRow(phase, session, seat, heldLeft);
  return row && <Controls {...row} heldLeft={heldLeft} />;
}

/** How much longer it may get, and at how many minutes it ends. */
function useLimits() {
  const seat = useTovrin((state) => state.strangerSeat);
  const total = useTovrin(({ timer }) => (timer?.kind === 'focus' ? timer.total : null));
  const ceiling = useTovrin((state) => heldCeiling(state.progression));
  const blockMax = Math.min(STRANGER_BLOCK_MAX_MINUTES, ceiling ?? STRANGER_BLOCK_MAX_MINUTES);
  const limits = addTimeLimits({
    seatRoom: seat?.extendRoom,
    blockMinutes: total === null ? null : total / 60,
    blockMax,
  });
  return { limits, cap: seat?.capMinutes ?? blockMax };
}

function Controls({ presence, wants, heldLeft }: StrangerRow & { heldLeft: number | null }) {
  const t = useT();
  const toast = useToast();
  const partner = useTovrin((state) => state.strangerPartner);
  const pet = useTovrin(({ cofocus: { session } }) => partner?.look ?? session?.partner_pet);
  const name = useTovrin(({ cofocus: { session } }) => partner?.name || session?.with || '');
  const { limits, cap } = useLimits();
  const { busy, run: start } = useBusy();
  const [adding, setAdding] = useState(false);
  const [reporting, setReporting] = useState<string | null>(null);
  const holding = presence === 'reconnecting' && heldLeft !== null;
  const canReport = presence === 'here' || presence === 'reconnecting';
  // The question is about one person: it goes with them.
  const who = JSON.stringify([name, pet]);
  if (reporting !== null && !(canReport && reporting === who)) setReporting(null);

  const fail = () => toast(t(REFUSED.key), REFUSED.tone);
  const run = (action: (place: HeldPlace) => Promise<unknown>) =>
    start(() => useTovrin.getState().strangers().then(action), undefined, fail);
  const say = (key: Parameters<typeof t>[0], tone: ToastType, vars = {}) => toast(t(key, vars), tone);
  const findSomeoneElse = () => run(async (place) => (await place.findSomeoneElse()) || fail());
  const turn = () =>
    run(async (place) => {
      if (await place.replace(!wants)) return;
      // A later answer may have brought what was asked for.
      if (useTovrin.getState().strangerSeat?.wantsReplacement !== !wants) fail();
    });
  const report = () =>
    run(async (place) => {
      const isSent = await place.report();
      setReporting(null);
      if (isSent) say('stranger.report.left', 'success');
      else fail();
    });
  const addTime = (minutes: number) =>
    run(async (place) => {
      const { key, tone, vars } = await place.addTime(minutes);
      say(key, tone, vars);
    });
  const capReason = limits.atCap ? t('stranger.extend.capReason', { minutes: cap }) : undefined;
  const kept = useKeptFocus(presence);
  return (
    <div className="stranger-controls" {...kept}>
      {presence === 'reconnecting' && (
        <p className="text-warning">
          <PrivateLine
            render={(p) =>
              holding
                ? t('stranger.partner.heldFor', { name: p(name), time: fmt(heldLeft) })
                : t('stranger.partner.reconnecting', { name: p(name) })
            }
          />
        </p>
      )}
      {presence === 'gone' && (
        <p>
          <PrivateLine render={(p) => t('stranger.partner.gone', { name: p(name) })} />
          {sentenceGap(t.lang)}
          {t(wants ? 'stranger.partner.searching' : 'stranger.partner.searchingOff')}
        </p>
      )}
      <div>
        {holding && (
          <Button disabled={busy} onClick={findSomeoneElse}>
            {t('stranger.replacement.start')}
          </Button>
        )}
        {presence === 'gone' && (
          <Button disabled={busy} onClick={turn}>
            {t(wants ? 'stranger.replacement.stop' : 'stranger.replacement.start')}
          </Button>
        )}
        {canReport && (
          <Button look="bare" disabled={busy} onClick={() => setReporting(who)}>
            {t('stranger.report.action')}
          </Button>
        )}
        <Button look="bare" disabled={busy} onClick={() => run(leaveStranger)} data-next>
          {t('stranger.sitting.leave')}
        </Button>
        <Button
          look="bare"
          tip={t('stranger.extend.hint')}
          blocked={capReason}
          disabled={busy}
          onClick={() => setAdding(true)}
        >
          {t('stranger.extend.action')}
        </Button>
      </div>
      {capReason && <p>{capReason}</p>}
      {adding && !limits.atCap && (
        <StrangerAddTimeDialog limits={limits} onAdd={addTime} onClose={() => setAdding(false)} />
      )}
      {reporting !== null && (
        <ConfirmDialog
          friend={{ name, pet: othersPetLook(readPetLook(pet)) }}
          confirmLabel={t('stranger.report.neverAgain')}
          danger
          busy={busy}
          onConfirm={report}
          onClose={() => setReporting(null)}
        >
          <StrangerReportCopy />
        </ConfirmDialog>
      )}
    </div>
  );
}

function StrangerReportCopy() {
  const t = useT();
  return (
    <>
      <h3>{t('stranger.report.title')}</h3>
      <p>{t('stranger.report.body')}</p>
      <p>{t('stranger.report.neverAgainAccount')}</p>
      <p>{t('stranger.report.leaves')}</p>
    </>
  );
}
