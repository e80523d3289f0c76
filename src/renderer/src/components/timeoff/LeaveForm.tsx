/*
 * Shows the fields of one leave draft, for a new leave as well as for one that exists. It keeps no
 * values of its own: each edit sends a whole new draft up, and it comes back down as a prop. What
 * can be edited depends on the status of the leave: a past one has its note left, an active one
 * has its first day locked, and the others offer both dates.
 */
import { useRef } from 'react';
import type { Day } from '../../../../shared/days';
import type { LeaveEntry, TimeOffState } from '../../../../shared/progression/timeOff';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Collapse } from '../kit/Collapse';
import { LeaveRangePicker } from '../kit/LeaveRangePicker';
import { Remark } from '../kit/Remark';
import { TextField } from '../kit/TextField';
import { type LeaveDraft, latestEnd, leaveWindow } from './leaves';
import type { Worked } from './marks';

const NOTE_LENGTH = 80;

interface LeaveFormProps {
  /** Null while the form is shut. */
  draft: LeaveDraft | null;
  /** The leave that is changed; none while one is added. */
  leave?: LeaveEntry;
  timeOff: TimeOffState;
  worked: Worked;
  /** Days that are off without a leave. */
  standing: ReadonlySet<Day>;
  /**
   * While a change is running, submitting does nothing.
   */
  busy: boolean;
  onChange: (draft: LeaveDraft) => void;
  onCancel: () => void;
  onSave: (draft: LeaveDraft) => void;
}

/** Files a leave, or changes what can still be changed of one. */
export function LeaveForm({ draft, ...props }: LeaveFormProps) {
  /** A form that folds shut is still seen. */
  const last = useRef(draft);
  // The parent sets the draft to null to shut the form, so the last one is kept to fill it while
  // it folds. Before the first opening there is none, and no fields are rendered.
  if (draft) last.current = draft;
  return <Collapse open={draft !== null}>{last.current && <Fields {...props} draft={last.current} />}</Collapse>;
}

function Fields(props: LeaveFormProps & { draft: LeaveDraft }) {
  // Without a leave this is a new one. That lets the range begin at the window's first day, and it
  // is the case in which an end before today brings a warning.
  const { draft, leave, timeOff, worked, standing, busy, onChange, onCancel, onSave } = props;
  const { from, to, note, prefilled, refused, key } = draft;
  const t = useT();
  const { today } = timeOff;
  // The window's first day holds for a new leave. One that is being changed can be picked from
  // today on, while the last day is the same for both.
  const { first, last } = leaveWindow(today);
  const status = leave?.status;
  // An edit takes the refusal away, since that was about the values sent before. The picker hands
  // over its dates and the text field its note, and the rest of the draft stays.
  const change = (patch: Partial<LeaveDraft>) => onChange({ ...draft, ...patch, refused: false });
  // Picked for a past leave too, but not shown there, as its dates are fixed.
  const hint = status === 'active' ? 'timeoff.leave.endHint' : 'timeoff.irregular.openHint';
  return (
    <form
      className="leave-form"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        // The first day is required and the end is not: a leave may stay open. The check stands
        // here as well as on the button, so that it covers every way to submit.
        if (from && !busy) onSave(draft);
      }}
    >
      {prefilled && (
        <div className="leave-prefill">
          <b>{t('timeoff.prefill.title')}</b>
          <p>{t('timeoff.prefill.body')}</p>
        </div>
      )}
      {status === 'past' ? (
        <p className="timeoff-hint">{t('timeoff.leave.datesFixed')}</p>
      ) : (
        <LeaveRangePicker
          key={key}
          from={from}
          to={to}
          first={leave ? today : first}
          last={last}
          marks={worked.done}
          freeFocus={worked.free}
          restDays={standing}
          // One without an end has no day ahead yet.
          blocked={timeOff.leaves
            .filter((other) => other.from !== leave?.from)
            .map((other) => ({ from: other.from, to: other.to ?? today }))}
          maxTo={status === 'active' ? undefined : latestEnd(from)}
          lockFrom={status === 'active'}
          fromLabel={t('timeoff.irregular.from')}
          toLabel={t('timeoff.irregular.to')}
          onChange={change}
        />
      )}
      <TextField
        label={t('timeoff.irregular.notePlaceholder')}
        value={note}
        maxLength={NOTE_LENGTH}
        onChange={(note) => change({ note })}
      />
      {!leave && from && to && to < today && <Remark tone="warning">{t('timeoff.irregular.pastWarn')}</Remark>}
      {refused && <Remark tone="wrong">{t('timeoff.irregular.alreadyOff')}</Remark>}
      <footer>
        <p className="timeoff-hint flex-[1_1_200px]">{status !== 'past' && t(hint)}</p>
        <Button look="bare" onClick={onCancel}>
          {t('common.cancel')}
        </Button>
        <Button look="main" type="submit" disabled={!from} busy={busy}>
          {t('common.save')}
        </Button>
      </footer>
    </form>
  );
}
