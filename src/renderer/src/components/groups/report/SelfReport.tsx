/*
 * Lets the user give minutes of their own focus to the open group. `useBank` reads what they have
 * left, and `SelfReport` shows a waiting line, an error with a retry, or the form in `Giving`. The
 * form turns two typed texts into minutes and sends them. The one answer then goes two ways: whole
 * to `onGiven`, which renews the bank, and its `detail` to `takeFresh`, which renews the group.
 */
import { type FormEvent, useCallback, useEffect, useId, useRef, useState } from 'react';
import { record } from '../../../../../shared/read';
import { fmtFocus } from '../../../durations';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Button } from '../../kit/Button';
import { OriginDialog } from '../../kit/OriginDialog';
import { Press } from '../../kit/Press';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import type { GroupDialogProps } from '../detail/dialogs';
import { useOpenGroup } from '../detail/openGroup';
import { useRun } from '../useRun';
import { type Bank, minutesAsked, readBank } from './bank';

/**
 * Each name is a field of `Bank`, paired with the key of its label; `as const` keeps both narrow
 * enough to index and translate.
 */
const GIVEN = [
  ['givenToday', 'groups.selfReport.givenToday'],
  ['givenWeek', 'groups.selfReport.givenWeek'],
  ['givenMonth', 'groups.selfReport.givenMonth'],
  ['givenAllTime', 'groups.selfReport.givenAll'],
] as const;

/** The bank, read once for the dialog. */
function useBank(groupId: GroupId) {
  // With neither a bank nor an error the answer is still awaited.
  const [{ bank, error }, set] = useState<{ bank?: Bank; error?: unknown }>({});
  const open = useRef(true);
  const read = useCallback(async () => {
    // Takes a former error off the screen while the service is asked again.
    set({});
    // A refusal is turned into a value here, so that it ends up in the state and not as a rejected
    // promise.
    const answer = await window.api.groups.bank(groupId).then(
      (bank) => ({ bank: readBank(bank) }),
      (error) => ({ error }),
    );
    // An answer that arrives after the dialog has closed is dropped.
    if (open.current) set(answer);
  }, [groupId]);
  useEffect(() => {
    // Set here as well as at the start, since the cleanup sets it to false and the effect may run
    // again on the same ref, as for another group.
    open.current = true;
    void read();
    return () => {
      open.current = false;
    };
  }, [read]);
  // `take` puts in the bank that came with an allocation, without another request.
  return { bank, error, read, take: (answer: unknown) => set({ bank: readBank(answer) }) };
}
type GroupId = Parameters<typeof window.api.groups.bank>[0];

/** Gives the group focus of the user's own. */
export function SelfReport({ onClose }: GroupDialogProps) {
  const t = useT();
  const { id } = useOpenGroup().detail.group;
  const { bank, error, read, take } = useBank(id);
  return (
    <OriginDialog onClose={onClose} z={60} title={t('groups.selfReport.title')} className="group-dialog">
      <div className="group-dialog-body">
        {bank ? (
          <Giving bank={bank} onGiven={take} />
        ) : error === undefined ? (
          <p className="groups-empty">…</p>
        ) : (
          <ApiErrorNotice error={error} onRetry={read} />
        )}
      </div>
    </OriginDialog>
  );
}

function Giving({ bank, onGiven }: { bank: Bank; onGiven: (answer: unknown) => void }) {
  const t = useT();
  const wrong = useId();
  const { detail, takeFresh } = useOpenGroup();
  const { run, busy, offline, said, forget } = useRun();
  const [hours, setHours] = useState('');
  const [minutes, setMinutes] = useState('');
  const { availableMinutes } = bank;
  // Worked out from the texts on each render, so there is no third state to keep in step: "1" and
  // "30" are 90.
  const asked = minutesAsked(hours, minutes);
  const isOver = asked > availableMinutes;
  // Asking for too much goes before whatever the last attempt had to say.
  const remark = isOver ? t('groups.selfReport.over') : said();
  // Splits all that is left over both fields: 135 minutes become 2 and 15.
  const fill = () => {
    setHours(String(Math.floor(availableMinutes / 60)));
    setMinutes(String(availableMinutes % 60));
    forget();
  };
  const give = async (event: FormEvent) => {
    event.preventDefault();
    // The button is disabled for the same two reasons; here they hold for the submission itself.
    if (asked === 0 || isOver) return;
    const done = await run(async () => {
      const answer = await window.api.groups.allocate(detail.group.id, asked);
      onGiven(answer);
      takeFresh(record(answer).detail);
    });
    // After a failure the typed texts stay for another try.
    if (!done) return;
    setHours('');
    setMinutes('');
  };
  // Called as a function and not used as a component: a component declared in here would be a new
  // type on each render, and the input would lose its focus while typing.
  const field = (unit: 'h' | 'm', value: string, set: (typed: string) => void) => (
    <TextField
      label={t(`groups.selfReport.${unit}`)}
      placeholder="0"
      inputMode="numeric"
      autoComplete="off"
      maxLength={4}
      value={value}
      invalid={isOver}
      aria-describedby={remark ? wrong : undefined}
      onChange={(typed) => {
        set(typed);
        // A changed amount makes the remark about the last attempt out of date.
        forget();
      }}
      end={t(`groups.selfReport.${unit}`)}
    />
  );
  return (
    <>
      <p>{t('groups.selfReport.bankIntro')}</p>
      <div className="group-bank">
        <Press tip={t('groups.selfReport.fillAvailable')} disabled={availableMinutes <= 0} onClick={fill}>
          <b>{fmtFocus(t, availableMinutes)}</b>
          <span>{t('groups.selfReport.available')}</span>
        </Press>
        {GIVEN.map(([what, label]) => (
          <div key={what}>
            <b>{fmtFocus(t, bank[what])}</b>
            <span>{t(label)}</span>
          </div>
        ))}
      </div>
      <form className={`group-give ${isOver ? 'is-over' : ''}`} onSubmit={give}>
        {field('h', hours, setHours)}
        {field('m', minutes, setMinutes)}
        <Button type="submit" look="main" busy={busy} disabled={offline || asked === 0 || isOver}>
          {t('groups.selfReport.add')}
        </Button>
      </form>
      {remark && (
        <Remark tone={isOver ? 'warning' : 'wrong'} id={wrong}>
          {remark}
        </Remark>
      )}
      <small>{t('groups.selfReport.honesty')}</small>
    </>
  );
}
