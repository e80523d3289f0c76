/*
 * Draws one card for each period's group goal, from the open group's detail. GoalCards leaves the
 * whole block out until some period has a goal; after that, Goal shows every period, and one
 * without a goal says that it is unset. A set goal gets a track with the user's minutes first and
 * the other members' behind them.
 */
import { fmtFocus, fmtSpan, minsUntil } from '../../../durations';
import { PERIODS, type Period } from '../../../store/others/group';
import { useT } from '../../../useT';
import { Points, point } from '../../charts/Points';
import { useOpenGroup } from '../detail/openGroup';
import { Lamp } from '../Lamp';

/** The group's goals. The week draws the eye; a lamp lights when a goal is reached. */
export function GoalCards() {
  const { goals } = useOpenGroup().detail;
  // One goal above 0 is enough to show all cards, so the others can say that they are not set.
  if (!PERIODS.some((period) => goals[period].goalMinutes > 0)) return null;
  return (
    <div className="goals num" data-grouptour="goals">
      {PERIODS.map((period) => (
        <Goal key={period} period={period} />
      ))}
    </div>
  );
}

function Goal({ period }: { period: Period }) {
  const t = useT();
  const { goalMinutes: goal, currentMinutes: current, myMinutes: mine, ...rest } = useOpenGroup().detail.goals[period];
  const name = t(`groups.goal.${period}`);
  // Returning here also keeps a goal of 0 out of the division in part().
  if (goal === 0) {
    return (
      <section className={`goal is-${period}`}>
        <header>
          <h3>{name}</h3>
        </header>
        <p>{t('groups.goal.unset')}</p>
      </section>
    );
  }
  // Reaching the goal exactly counts: 120 of 120 minutes is met.
  const met = current >= goal;
  // The track stands for the larger of the two, so it never overflows. With a goal of 100, 150
  // done and 50 by the user, the parts are 33.3% and 66.7%, and the goal's mark lies at 66.7%.
  // With a goal of 200 and the same minutes, they are 25% and 50%, and a quarter stays empty.
  const whole = Math.max(goal, current);
  const part = (minutes: number) => `${(minutes / whole) * 100}%`;
  const done = t('groups.goal.current', { v: fmtFocus(t, current) });
  const own = t('groups.goal.byYou', { v: fmtFocus(t, mine) });
  return (
    <section className={`goal is-${period}`}>
      <header>
        <h3>{name}</h3>
        <span>{fmtFocus(t, goal)}</span>
      </header>
      <div className="goal-way">
        <div className="goal-track" role="img" aria-label={`${name}: ${fmtFocus(t, current)} / ${fmtFocus(t, goal)}`}>
          <i style={{ width: part(mine) }} />
          <i style={{ width: part(current - mine) }} />
        </div>
        {current > goal && (
          <Points className="goal-mark" label={name}>
            <u style={{ left: part(goal) }} {...point(fmtFocus(t, goal))} />
          </Points>
        )}
        <Lamp lit={met} />
      </div>
      <p className="goal-sum">
        <span>{done}</span>
        <span>{own}</span>
      </p>
      <footer>
        {met ? (
          <span className="is-met">{t('groups.goal.metNow')}</span>
        ) : (
          <span>{t('groups.goal.remaining', { v: fmtSpan(t, minsUntil(rest.periodEndsAt)) })}</span>
        )}
        <span>{t(`groups.goal.reached.${period}`, { n: rest.reached })}</span>
      </footer>
    </section>
  );
}
