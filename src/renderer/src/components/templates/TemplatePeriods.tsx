import { useDeferredValue, useRef, useState } from 'react';
import { addDays, type Day } from '../../../../shared/days';
import { formatShort } from '../../../../shared/months';
import type { TemplatePeriod } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Collapse } from '../kit/Collapse';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { LeaveRangePicker } from '../kit/LeaveRangePicker';
import { useKeptFocus } from '../kit/useKeptFocus';

interface TemplatePeriodsProps {
  periods: readonly TemplatePeriod[] | undefined;
  /** The user's own day. */
  today: Day;
  /** Gets the whole new list, in order; nothing once it is empty. */
  onChange: (periods: TemplatePeriod[] | undefined) => void;
}

/** No day later than so many from now can be chosen. */
const HORIZON_DAYS = 730;

const NEW: TemplatePeriod = {};

const inOrder = (periods: readonly TemplatePeriod[]): TemplatePeriod[] =>
  periods.toSorted(({ from: one = '' }, { from: other = '' }) => (one < other ? -1 : Number(one > other)));

/** The days between which a recurring task repeats; without any, it does so for good. */
export function TemplatePeriods({ periods = [], today, onChange }: TemplatePeriodsProps) {
  const t = useT();
  const label = useLabel();
  /** As it was when it was opened. */
  const [edited, edit] = useState<TemplatePeriod | null>(null);
  // Other devices change the list too. As no two overlap, each is known by the day on which it begins.
  const isEdited = (period: TemplatePeriod) => edited !== null && edited !== NEW && period.from === edited.from;
  const [pending, setPending] = useState({ from: '', to: '' });
  /** The card opens without waiting for its calendars. */
  const drawn = useDeferredValue(true, false);
  /** The period that the keyboard goes back to. */
  const left = useRef<TemplatePeriod>(null);

  const open = (period: TemplatePeriod) => {
    const { from = '', to = '' } = period;
    setPending({ from, to });
    edit(period);
  };
  const leave = (period: TemplatePeriod | null) => {
    left.current = edited === NEW ? null : period;
    edit(null);
  };
  const close = () => leave(edited);
  const others = periods.filter((period) => !isEdited(period));
  const send = (next: readonly TemplatePeriod[]) => onChange(next.length > 0 ? inOrder(next) : undefined);
  const save = () => {
    if (edited === null) return;
    const { from, to } = pending;
    const period = { ...(periods.find(isEdited) ?? edited), from, to: to || undefined };
    send([...others, period]);
    leave(period);
  };
  return (
    <section {...useKeptFocus(`${periods.length} ${edited === null}`)}>
      <header>
        <h2>{t('recur.period.title')}</h2>
        <Button look="bare" size="sm" onClick={() => open(NEW)} data-next>
          <Icon name="add" size={14} />
          {t('recur.period.add')}
        </Button>
      </header>
      <p>{t(periods.length > 0 ? 'recur.period.hint' : 'recur.period.alwaysHint')}</p>
      {periods.length > 0 && (
        <ul className="periods">
          {periods.map((period) => {
            const isOpen = isEdited(period);
            const isOver = period.to !== undefined && period.to < today;
            return (
              <li key={period.from ?? ''} className={`period ${isOpen ? 'is-edited' : ''}`}>
                <button
                  ref={(button) => {
                    if (!button || !left.current || left.current.from !== period.from) return;
                    left.current = null;
                    button.focus({ preventScroll: true });
                  }}
                  type="button"
                  className={`period-label ${isOver ? 'is-over' : ''}`}
                  aria-expanded={isOpen}
                  onClick={() => (isOpen ? close() : open(period))}
                >
                  <Icon name="calendar" size={14} />
                  {label(period)}
                  {isOver && ` ${t('recur.period.ended')}`}
                </button>
                <IconButton
                  label={t('recur.period.remove')}
                  className="small"
                  onClick={() => {
                    send(periods.filter((one) => one !== period));
                    edit(null);
                  }}
                >
                  <Icon name="delete" size={14} />
                </IconButton>
              </li>
            );
          })}
        </ul>
      )}
      <Collapse open={edited !== null}>
        {(drawn || edited !== null) && (
          <div className="period-editor">
            <LeaveRangePicker
              {...pending}
              first={today}
              last={addDays(today, HORIZON_DAYS)}
              blocked={others}
              blockedLabel={t('recur.period.title')}
              fromLabel={t('recur.period.from')}
              toLabel={t('recur.period.to')}
              onChange={(patch) => setPending({ ...pending, ...patch })}
              onClose={close}
            />
            <footer>
              <p>{t('recur.period.openEndHint')}</p>
              <Button look="bare" onClick={close}>
                {t('common.cancel')}
              </Button>
              <Button look="main" disabled={!pending.from} onClick={save}>
                {t('common.save')}
              </Button>
            </footer>
          </div>
        )}
      </Collapse>
    </section>
  );
}

function useLabel() {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  return ({ from: first, to: last }: TemplatePeriod): string => {
    const from = first && formatShort(first, lang);
    const to = last && formatShort(last, lang);
    if (from && to) return t('recur.period.range', { from, to });
    if (from) return t('recur.period.fromOnly', { from });
    return to ? t('recur.period.toOnly', { to }) : t('recur.period.always');
  };
}
