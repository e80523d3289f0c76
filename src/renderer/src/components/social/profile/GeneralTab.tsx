/*
 * Stacks up to three blocks, each drawn if the profile carries its data: the level card, the
 * figures of all time, and those of focus together. The level card raises a flag held here that
 * shows the journey; going back lowers it, while the journey's other callback closes the whole
 * dialog. Nothing is read here: the figures all come in with the profile.
 */
import { useMemo, useState } from 'react';
import { useT } from '../../../useT';
import { FocusTrendCard } from '../../charts/FocusCards';
import { RelStat, Stat } from '../../charts/Stat';
import { LevelCard } from '../../growth/LevelCard';
import { ProfileJourney } from '../../journey/ProfileJourney';
import { AMBER, EMERALD, ICE, ORANGE, ROSE, type Tint } from '../../kit/tints';
import type { UserProfile } from './profile';

/** How far they are, and what the two have done together. */
export function GeneralTab({ profile, close }: { profile: UserProfile; close: () => void }) {
  const { name, levelInfo, stats, cofocus } = profile;
  // The flag alone does not show the journey. It needs levelInfo too, so a profile read anew
  // without it takes the journey away, even while the flag is still true.
  const [onJourney, setOnJourney] = useState(false);
  return (
    <>
      {levelInfo && <LevelCard {...levelInfo} onOpenJourney={() => setOnJourney(true)} />}
      {stats && <AllTime stats={stats} />}
      {cofocus && <Together cofocus={cofocus} cheers={profile.cheers} />}
      {levelInfo && onJourney && (
        <ProfileJourney name={name} {...levelInfo} onBack={() => setOnJourney(false)} onCloseDialog={close} />
      )}
    </>
  );
}

function AllTime({ stats }: { stats: NonNullable<UserProfile['stats']> }) {
  const t = useT();
  // Focus is shown in hours with one decimal, so 90 minutes read as 1.5. Tasks and subtasks share
  // one figure, as in "12 / 30".
  const { currentStreak, longestStreak, focusMinutes, sessions, tasksDone, subtasksDone, daysTogether } = stats;
  return (
    <section>
      <h3>{t('growth.allTime')}</h3>
      <div className="figures num">
        <Stat label={t('growth.currentStreak')} icon="streak" tint={ORANGE} value={currentStreak} />
        <Stat label={t('growth.bestStreak')} icon="best_streak" tint={AMBER} value={longestStreak} />
        <Stat
          label={t('growth.focused')}
          icon="clock_time"
          value={t('unit.hShort', { n: (focusMinutes / 60).toFixed(1) })}
        />
        <Stat label={t('growth.sessions')} icon="charts" value={sessions} />
        <Stat label={t('growth.tasksDone')} icon="check" tint={EMERALD} value={`${tasksDone} / ${subtasksDone}`} />
        <Stat
          label={t('profile.daysWithTovrin')}
          icon="heart"
          tint={ROSE}
          value={t('unit.dShort', { n: daysTogether })}
        />
      </div>
    </section>
  );
}

/**
 * Greys the streak while todaySeconds is 0: the number stays, but the colour comes back once the
 * two have focused together today.
 */
const QUIET = { '--hue': 'var(--color-muted)', '--dye': 'var(--color-muted)' } as Tint;

/**
 * The cheers belong to the profile and not to cofocus, yet they are shown in this block, so they
 * are absent when cofocus is.
 */
interface TogetherProps extends Pick<UserProfile, 'cheers'> {
  cofocus: NonNullable<UserProfile['cofocus']>;
}

function Together({ cofocus: { todaySeconds, streak, totalMinutes, daily }, cheers }: TogetherProps) {
  const t = useT();
  // These values are passed on as seconds already, so they are wrapped and not multiplied: 1800
  // becomes { focusSeconds: 1800 }.
  const days = useMemo(
    () => Object.fromEntries(Object.entries(daily).map(([day, focusSeconds]) => [day, { focusSeconds }])),
    [daily],
  );
  // Below an hour the minutes stand as they are, so 59 stays 59. From 60 on they turn into hours
  // with one decimal: 60 gives 1.0 and 90 gives 1.5.
  const time =
    totalMinutes < 60 ? t('unit.mShort', { n: totalMinutes }) : t('unit.hShort', { n: (totalMinutes / 60).toFixed(1) });
  return (
    <>
      <div className="rel-figures num">
        <RelStat
          label={t('profile.cofocusStreak')}
          icon="streak"
          tint={todaySeconds > 0 ? ORANGE : QUIET}
          value={streak}
        />
        <RelStat label={t('profile.cofocusTotal')} icon="cofocus" value={time} />
        <RelStat label={t('profile.cheersGot')} icon="thumbs_up" tint={EMERALD} value={cheers.received} />
        <RelStat label={t('profile.cheersGave')} icon="thumbs_up" tint={ICE} value={cheers.sent} />
      </div>
      <FocusTrendCard days={days} title={t('profile.cofocusOverTime')} grans={['week', 'month', 'year']} />
    </>
  );
}
