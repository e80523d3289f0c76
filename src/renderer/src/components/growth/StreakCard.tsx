/*
 * Shows the streak of today, the freezes in stock and a link to time off, one below the other. The
 * freezes are drawn from the progression view alone. The meter of today adds what the store knows
 * of a running focus and of work on a day off, and leaves it to streakMeterState to weigh them
 * into a fill and a caption.
 */
import type { ProgressionView, StreakFreeze, StreakToday } from '../../../../shared/progression/view';
import { formatNeed } from '../../durations';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { phrase } from '../kit/phrase';
import { ICE, ORANGE } from '../kit/tints';
import { useWays } from '../panel/ways';
import { GrowthMeter } from './GrowthMeter';
import { liveMeterSeconds, streakMeterState } from './streakMeter';

/** The streak, what keeps it over a missed day, and the way to a longer rest. */
export function StreakCard({ view }: { view: ProgressionView }) {
  return (
    <section>
      <StreakTodayMeter streak={view.streak} today={view.streakToday} />
      <Freezes {...view.streakFreeze} />
      <TimeOffHint />
    </section>
  );
}

/** Follows a running focus second by second. */
function StreakTodayMeter({ streak, today }: { streak: number; today: StreakToday }) {
  const t = useT();
  // The override counts only while its day is the current one of the time off. Without time off
  // there is nothing to override.
  const working = useTovrin(({ timeOff, workOverrideDay }) => timeOff !== null && timeOff.today === workOverrideDay);
  // The clock is read inside the selector, so that each run of it counts up to that moment.
  const live = useTovrin((state) => liveMeterSeconds(state, Date.now()));
  // With 600 of 900 seconds in the view and 100 more running, the fill is 700 / 900 and 200
  // seconds remain.
  const { caption, fill, remainingSeconds } = streakMeterState(today, working, live);
  const title = t('growth.streakToday.title');
  return (
    <>
      <h2>
        <Icon name="streak" size={16} className="dyed" style={ORANGE} />
        {title}
        <span className={`end num ${streak > 0 ? 'dyed' : 'text-muted'}`} style={ORANGE}>
          <Icon name="streak" size={14} />
          {t('growth.streakToday.days', { n: streak })}
        </span>
      </h2>
      <GrowthMeter label={title} fill={fill} tint={ORANGE} />
      <p className="pair">
        <span>{t('growth.streakToday.hint', { min: Math.round(today.needSeconds / 60) })}</span>
        <span className="num">
          {caption === 'need'
            ? t('growth.streakToday.need', { time: formatNeed(t, remainingSeconds) })
            : t(`growth.streakToday.${caption}`)}
        </span>
      </p>
    </>
  );
}

/**
 * The progress comes as 0 to 100 and is divided for the meter, so 40 becomes 0.4. With a full
 * stock the time to the next freeze is left out.
 */
function Freezes({ available, max, bankSeconds, nextThreshold, progressPct }: StreakFreeze) {
  const t = useT();
  const title = t('growth.streakFreeze');
  // A threshold of 7260 with 60 seconds banked leaves 7200, told as two hours. Without a threshold
  // the difference falls to zero or below and is held at 0.
  const missing = Math.max(0, (nextThreshold ?? 0) - bankSeconds);
  return (
    <div className="is-minor">
      <h3>
        <Icon name="streak_freeze" size={16} className="dyed" style={ICE} />
        {title}
        <span className={`end num ${available > 0 ? 'dyed' : 'text-muted'}`} style={ICE}>
          <Icon name="streak_freeze" size={14} />
          {available}/{max}
        </span>
      </h3>
      <GrowthMeter label={title} fill={progressPct / 100} tint={ICE} />
      <p className="pair">
        <span>{t('growth.streakFreezeHint')}</span>
        {available < max && (
          <span className="num">{t('growth.streakFreezeNext', { time: formatNeed(t, missing) })}</span>
        )}
      </p>
    </div>
  );
}

function TimeOffHint() {
  const t = useT();
  const openTimeOff = useWays().wayTo('timeoff');
  // Handed to the phrase as a value, so that the button stands inside the translated sentence.
  const link = (
    <button type="button" className="growth-link" onClick={() => openTimeOff({ tab: 'irregular' })}>
      {t('growth.streakFreezeTimeOffLink')}
    </button>
  );
  return <p className="growth-hint">{phrase(t, 'growth.streakFreezeTimeOff', { link })}</p>;
}
