/*
 * Lists the user's leaves and lets them be added, changed, ended or removed. The draft is held by
 * the parent, and this tab decides which form gets it: the one at the top when the draft belongs
 * to no leave yet, or the one inside the row of its leave. A save runs a store action, and the
 * state that comes back decides whether the form closes or stays open as refused. Ending and
 * removing go past the draft and act on the leave at once.
 */
import { useMemo, useRef } from 'react';
import type { Day } from '../../../../shared/days';
import type { LeaveEntry, TimeOffState } from '../../../../shared/progression/timeOff';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { useBackHandler } from '../kit/backHandler';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { useKeptFocus } from '../kit/useKeptFocus';
import { LeaveForm } from './LeaveForm';
import { draftOf, isFiled, type LeaveDraft, latestFirst, newDraft, patchOf, shownStatus, standingRest } from './leaves';
import type { Worked } from './marks';
import type { Anchor } from './TimeOffView';
import { useChange, useDate } from './useChange';

interface IrregularTabProps {
  timeOff: TimeOffState;
  worked: Worked;
  /** The leave that is being filed or changed: one at a time. */
  draft: LeaveDraft | null;
  /**
   * There is one slot, so opening a form replaces whatever was begun in another; null shuts it.
   */
  setDraft: (draft: LeaveDraft | null) => void;
  /**
   * Gives the class for the place that the user was just led to: the new form, or a leave by its
   * first day.
   */
  isShown: (at: Anchor['at']) => string;
}

/** Leaves: past, running, open and ahead. */
export function IrregularTab({ timeOff, worked, draft: begun, setDraft, isShown }: IrregularTabProps) {
  const t = useT();
  const { busy, run } = useChange();
  const { addLeave, updateLeave, endLeave, removeLeave } = useTovrin.getState();
  // The leave may have been removed on another device.
  const isThere = begun?.of === null || timeOff.leaves.some(({ from }) => from === begun?.of);
  // A draft whose leave is gone counts as none here, even while the parent still holds it.
  const draft = isThere ? begun : null;
  // A step back leaves the form, and not the page with all that was typed.
  useBackHandler(draft !== null, () => setDraft(null));
  const standing = useMemo(() => standingRest(timeOff), [timeOff]);
  const leaves = latestFirst(timeOff.leaves);
  /** The leave whose form was open last: there the keyboard is again when that has closed. */
  const last = useRef<Day | null>(null);
  // Not cleared when the draft goes, so that the render which shuts the form still knows whose it
  // was. It is null after the form of a new leave.
  if (draft) last.current = draft.of;
  // A leave that has been removed cannot take the focus. Then this is null, and the add button is
  // marked for it instead.
  const back = leaves.some(({ from }) => from === last.current) ? last.current : null;

  // The request coming back is not enough: the leave must be found in the answer. If it is not,
  // the draft is put back as it was sent, with the refusal on it, so nothing typed is lost.
  const settle = (sent: LeaveDraft) => (answer: TimeOffState) =>
    setDraft(isFiled(answer, sent) ? null : { ...sent, refused: true });
  // Called for the top and again for each row. Those that do not own the draft get null and stay
  // shut, which leaves them mounted to fold.
  const form = (own: LeaveDraft | null, leave?: LeaveEntry) => (
    <LeaveForm
      draft={own}
      leave={leave}
      {...{ timeOff, worked, standing, busy }}
      onChange={setDraft}
      onCancel={() => setDraft(null)}
      onSave={(sent) => {
        const { from, to, note } = sent;
        // A change sends what patchOf makes of the leave and the draft. A new leave sends all its
        // fields: a missing end goes as null, for a leave that is still open, and a note of mere
        // spaces is left out.
        const change = () =>
          leave ? updateLeave(leave, patchOf(leave, sent)) : addLeave(from, to || null, note.trim() || undefined);
        void run(change, settle(sent));
      }}
    />
  );
  // A draft without a leave of its own belongs to the top form, and it also holds back the text
  // for an empty list.
  const adds = draft?.of === null;
  return (
    <div {...useKeptFocus(`${draft?.key} ${leaves.length}`)}>
      <header className="leave-head">
        <p>{t('timeoff.irregular.desc')}</p>
        <Button
          look={draft ? undefined : 'main'}
          onClick={() => setDraft(newDraft())}
          data-next={back === null || undefined}
        >
          <Icon name="add" size={16} />
          {t('timeoff.irregular.add')}
        </Button>
      </header>
      <div className={`leave-new ${isShown('form')}`}>{form(adds ? draft : null)}</div>
      <ul className="leaves">
        {leaves.map((leave) => (
          <LeaveRow
            key={leave.from}
            leave={leave}
            today={timeOff.today}
            className={isShown(leave.from)}
            busy={busy}
            open={draft?.of === leave.from}
            keeps={back === leave.from}
            onEdit={() => setDraft(draft?.of === leave.from ? null : draftOf(leave))}
            onEnd={() => run(() => endLeave(leave))}
            onRemove={() => run(() => removeLeave(leave))}
          >
            {form(draft?.of === leave.from ? draft : null, leave)}
          </LeaveRow>
        ))}
      </ul>
      {leaves.length === 0 && !adds && <p className="py-10 text-center text-muted">{t('timeoff.irregular.empty')}</p>}
    </div>
  );
}

interface LeaveRowProps {
  leave: LeaveEntry;
  today: Day;
  className: string;
  busy: boolean;
  open: boolean;
  /** The keyboard comes back here. */
  keeps: boolean;
  /**
   * Works as a switch: it shuts the form again if this row's is open.
   */
  onEdit: () => void;
  onEnd: () => void;
  onRemove: () => void;
  children: React.ReactNode;
}

/**
 * The form comes in as children, below the line, so the row knows nothing of drafts. Ending is
 * offered while the leave is shown as resting, and deleting if the leave itself allows it;
 * otherwise an empty slot stands in for the button.
 */
function LeaveRow({ leave, today, className, busy, open, keeps, onEdit, onEnd, onRemove, children }: LeaveRowProps) {
  const t = useT();
  const dateOf = useDate();
  const { from, to, note, status, deletable } = leave;
  // Worked out against today and used for the look, the chip and the end button. The label of the
  // edit button goes by the stored status instead.
  const shown = shownStatus(leave, today);
  // Also the description of the icon buttons, whose labels are the same in every row.
  const range = `${dateOf(from)} – ${to ? dateOf(to) : t('timeoff.leave.ongoing')}`;
  return (
    <li className={`leave is-${shown} ${className}`}>
      <div className="leave-line">
        <div>
          <b>{range}</b>
          {note && <p className="cut">{note}</p>}
        </div>
        <span className={shown === 'past' ? 'timeoff-hint' : 'chip'}>{t(`timeoff.leave.${shown}`)}</span>
        {shown === 'resting' && (
          <Button size="sm" disabled={busy} onClick={onEnd}>
            {t('timeoff.leave.endNow')}
          </Button>
        )}
        <IconButton
          label={t(status === 'past' ? 'timeoff.leave.editNote' : 'timeoff.leave.edit')}
          icon="edit"
          aria-expanded={open}
          aria-description={range}
          data-next={keeps || undefined}
          onClick={onEdit}
        />
        {deletable ? (
          <IconButton
            label={t('timeoff.leave.delete')}
            icon="delete"
            aria-description={range}
            disabled={busy}
            onClick={onRemove}
          />
        ) : (
          <span className="leave-slot" />
        )}
      </div>
      {children}
    </li>
  );
}
