/*
 * Lays out the growth page from the progression in the store: level, all-time figures, streak,
 * energy and tracks. The outer view supplies the frame and heading and waits for the progression;
 * the inner one hands parts of it to the cards. The energy card takes no props and reads its own
 * live value. The `data-growthtour` marks on these parts are what the tour looks for, so renaming
 * one means changing the tour as well.
 */
import { xpToNext } from '../../../../shared/progression/journey';
import type { ProgressionView } from '../../../../shared/progression/view';
import { fmtFocus } from '../../durations';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Stat } from '../charts/Stat';
import { InfoButton } from '../kit/InfoButton';
import { FullPage } from '../kit/ModalShell';
import { AMBER, EMERALD, ORANGE, ROSE } from '../kit/tints';
import { useModalGuard } from '../kit/useModalGuard';
import { PageSky } from '../panel/PageSky';
import { type PageProps, useWays } from '../panel/ways';
import { Attributes } from './Attributes';
import { EnergyCard } from './EnergyCard';
import { GrowthCoach } from './GrowthCoach';
import { LevelCard } from './LevelCard';
import { StreakCard } from './StreakCard';

/** The page of what the days have made of the pet and its user. */
export function GrowthView({ onClose }: PageProps) {
  useModalGuard();
  const t = useT();
  // May still be empty. The heading and the way back are shown regardless, and the rest follows
  // once there is a progression.
  const view = useTovrin((state) => state.progression);
  const title = t('growth.howTitle');
  return (
    <FullPage onBack={onClose}>
      <header className="page-head" data-growthtour="title">
        <h1>{t('growth.title')}</h1>
        <InfoButton
          label={title}
          title={t('growth.howHeading')}
          paragraphs={[t('growth.info.p1'), t('growth.balanceHint'), t('growth.info.tracks'), t('growth.info.energy')]}
        />
      </header>
      {view && <Growth view={view} />}
    </FullPage>
  );
}

/**
 * Mounted only with a progression. The tour sits in here too, so it does not start before the
 * cards it points at are rendered.
 */
function Growth({ view }: { view: ProgressionView }) {
  const t = useT();
  // `into` and `span` describe the current level only. The card gets them as they are and also as
  // the amount that is left, worked out by `xpToNext`.
  const { overallLevel, title, titleRank, overallIntoLevel: into, overallSpan: span } = view;
  // Called through an arrow function below, so whatever the card passes to its handler does not
  // reach it.
  const openJourney = useWays().wayTo('journey');
  return (
    <div className="growth">
      <div className="growth-sky">
        <PageSky />
        <LevelCard
          level={overallLevel}
          title={title}
          rank={titleRank}
          into={into}
          span={span}
          xp={{ into, toNext: xpToNext(into, span) }}
          onOpenJourney={() => openJourney()}
          dataTour="journey"
        />
      </div>
      <div data-growthtour="stats">
        <AllTime view={view} />
        <StreakCard view={view} />
      </div>
      <EnergyCard />
      <Attributes tracks={view.tracks} />
      <p className="page-foot">{t('growth.footer')}</p>
      <GrowthCoach />
    </div>
  );
}

function AllTime({ view }: { view: ProgressionView }) {
  const t = useT();
  // Missing counts are taken as 0. Subtasks are included in the completions, so they are
  // subtracted to get the tasks: 12 completions with 5 subtasks read "7 / 5". The floor of 0 keeps
  // a negative number off the page if the subtasks are the larger count.
  const { totalCompletions = 0, totalSubtasks = 0 } = view;
  return (
    <section>
      <h2>{t('growth.allTime')}</h2>
      <div className="figures num">
        <Stat label={t('growth.currentStreak')} icon="streak" tint={ORANGE} value={view.streak} />
        <Stat label={t('growth.bestStreak')} icon="best_streak" tint={AMBER} value={view.longestStreak} />
        <Stat label={t('growth.focused')} icon="clock_time" value={fmtFocus(t, view.totalFocusMinutes)} />
        <Stat label={t('growth.sessions')} icon="charts" value={view.sessionsCompleted} />
        <Stat
          label={t('growth.tasksDone')}
          icon="check"
          tint={EMERALD}
          value={
            <>
              {Math.max(0, totalCompletions - totalSubtasks)} / {totalSubtasks}
            </>
          }
        />
        <Stat
          label={t('growth.daysTogether')}
          icon="heart"
          tint={ROSE}
          value={t('unit.dShort', { n: view.daysTogether })}
        />
      </div>
    </section>
  );
}
