import type { ReactNode, Ref } from 'react';
import { fmtFocus, fmtHours } from '../../../durations';
import { type Group, PERIODS, type Period } from '../../../store/others/group';
import { useT } from '../../../useT';
import { Meter } from '../../kit/Meter';
import { Press } from '../../kit/Press';
import { Tip } from '../../kit/Tip';
import { GroupModeBadge, GroupTile, RegionMark, VisibilityMark } from '../marks';

interface GroupCardProps {
  data: Group;
  /** The caller's buttons. */
  actions: ReactNode;
  /** Nobody knows who is there now. */
  hideLive?: boolean;
  rowRef?: Ref<HTMLLIElement>;
  /** It is on its way out of the list. */
  removing?: boolean;
  onOpen?: () => void;
}

/** A group in a list: its name and face, the people there, and how far it is with its goals. */
export function GroupCard({ data, actions, hideLive = false, rowRef, removing = false, onOpen }: GroupCardProps) {
  const t = useT();
  const live = !hideLive && data.focusing > 0;
  const since = data.createdAt?.split('T', 1)[0];
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: its name is a button, whose press arrives here too.
    <li
      ref={rowRef}
      className={`group-card ${live ? 'is-live' : ''} ${onOpen ? 'is-open' : ''} ${removing ? 'is-leaving' : ''}`}
      onClick={onOpen}
      data-group={data.id}
    >
      <GroupTile {...data} lit={live} />
      <div className="group-who">
        {onOpen ? <Press className="group-name cut">{data.name}</Press> : <b className="group-name cut">{data.name}</b>}
        <p className="group-marks">
          <VisibilityMark {...data} />
          <GroupModeBadge {...data} />
          {data.visibility === 'public' && <RegionMark {...data} />}
        </p>
        <p className="group-count">
          <span>{t('groups.membersCap', { n: data.members, cap: data.cap })}</span>
          {!hideLive && (
            <>
              <span className="is-online">{t('groups.onlineCount', { n: data.online })}</span>
              {live && <span className="is-focusing">{t('groups.focusingNow', { n: data.focusing })}</span>}
            </>
          )}
        </p>
      </div>
      <div className="group-spans">
        {PERIODS.map((period) => (
          <Span key={period} {...{ data, period }} />
        ))}
      </div>
      <p className="group-past">
        <span>{t('groups.created', { date: since ?? '—' })}</span>
        <span>{t('groups.avgDaily', { v: data.avgDailyMinutes > 0 ? fmtFocus(t, data.avgDailyMinutes) : '—' })}</span>
      </p>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: only keeps the presses of its buttons from the card. */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: see above. */}
      <div className="group-do" onClick={(event) => event.stopPropagation()}>
        {actions}
      </div>
    </li>
  );
}

const GOALS = { daily: 'goalDaily', weekly: 'goalWeekly', monthly: 'goalMonthly' } as const;
const CURRENT = { daily: 'currentDaily', weekly: 'currentWeekly', monthly: 'currentMonthly' } as const;

function Span({ data, period }: { data: Group; period: Period }) {
  const t = useT();
  const goal = data[GOALS[period]];
  const current = data[CURRENT[period]];
  const label = t(`groups.goalCardTitle.${period}`);
  const done = fmtHours(current, goal);
  return (
    <Tip text={label} className="group-span">
      <span aria-hidden="true">{t(`groups.goal.short.${period}`)}</span>
      <Meter label={label} fill={goal > 0 ? current / goal : 0} />
      <span>
        {goal > 0 || current > 0 ? t('unit.hShort', { n: goal > 0 ? `${done}/${fmtHours(goal)}` : done }) : '—'}
      </span>
    </Tip>
  );
}
