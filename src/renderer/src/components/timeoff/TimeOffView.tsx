import { useEffect, useMemo, useState } from 'react';
import type { Day } from '../../../../shared/days';
import { useTovrin } from '../../store/index';
import { type TargetOf, TIME_OFF_TABS } from '../../store/places';
import { useUserKey } from '../../store/reading';
import { useT } from '../../useT';
import type { PastDay } from '../history/pastDays';
import { usePastDays } from '../history/usePastDays';
import { InfoButton } from '../kit/InfoButton';
import { FullPage } from '../kit/ModalShell';
import { PageCoach } from '../kit/PageCoach';
import { Segment } from '../kit/Segment';
import { TabSwitch } from '../kit/TabSwitch';
import { useModalGuard } from '../kit/useModalGuard';
import { useReveal } from '../kit/useReveal';
import type { PageProps } from '../panel/ways';
import { TimeOffCalendar } from './calendar/TimeOffCalendar';
import { IrregularTab } from './IrregularTab';
import { type LeaveDraft, newDraft } from './leaves';
import { workedDays } from './marks';
import { type Correction, RegularTab } from './RegularTab';

const STEPS = [
  { selector: '[data-timeofftour="title"]', title: 'timeoffCoach.s1.title', body: 'timeoffCoach.s1.body' },
  { selector: '[data-tour="timeoff-regular"]', title: 'timeoffCoach.s2.title', body: 'timeoffCoach.s2.body' },
  { selector: '[data-tour="timeoff-irregular"]', title: 'timeoffCoach.s3.title', body: 'timeoffCoach.s3.body' },
  { selector: '[data-tour="timeoff-calendar"]', title: 'timeoffCoach.s4.title', body: 'timeoffCoach.s4.body' },
] as const;

const NO_DAYS: readonly PastDay[] = [];

type Target = TargetOf<'timeoff'>;

/** Those that were followed. A page that leads back here must not fill the form in again. */
const followed = new WeakSet<Target>();

/** Where the user can be led to: the weekly days off, the form of a new leave, or a leave, by its first day. */
export interface Anchor {
  at: 'schedule' | 'form' | Day;
}

/** The page on which the user declares time off. A form that one user has begun is not saved for the next. */
export const TimeOffView = (props: PageProps<Target>) => <TimeOffPage key={useUserKey()} {...props} />;

/** A form that is begun on one tab is still there after a look at another. */
function TimeOffPage({ onClose, scrollTo }: PageProps<Target>) {
  useModalGuard();
  const t = useT();
  const tab = useTovrin((state) => state.timeOffTab);
  const timeOff = useTovrin((state) => state.timeOff);
  const { days: past = NO_DAYS } = usePastDays();
  const worked = useMemo(() => workedDays(past), [past]);
  const [weekdays, setWeekdays] = useState<readonly number[] | null>(null);
  const [lastWeek, setLastWeek] = useState<Correction | null>(null);
  const [draft, setDraft] = useState<LeaveDraft | null>(null);
  const [anchor, setAnchor] = useState<Anchor | null>(null);
  const { list, shown } = useReveal(timeOff && anchor, { afterMs: 280, untilMs: 2600 });
  const isShown = (at: Anchor['at']) => (shown?.at === at ? 'is-shown' : '');

  useEffect(() => {
    // The days that are known already are shown until then, and if this fails.
    useTovrin
      .getState()
      .loadTimeOff()
      .catch(() => undefined);
  }, []);
  useEffect(() => {
    if (!scrollTo || followed.has(scrollTo)) return;
    followed.add(scrollTo);
    useTovrin.setState({ timeOffTab: scrollTo.tab });
    if (!scrollTo.leave) return;
    setDraft({ ...newDraft(), ...scrollTo.leave, prefilled: true });
    setAnchor({ at: 'form' });
  }, [scrollTo]);

  const revealRest = (date: Day) => {
    const leave = timeOff?.leaves.find(({ from, to }) => from <= date && date <= (to ?? timeOff.today));
    useTovrin.setState({ timeOffTab: leave ? 'irregular' : 'regular' });
    setAnchor({ at: leave?.from ?? 'schedule' });
  };
  return (
    <FullPage onBack={onClose}>
      <header className="page-head" data-timeofftour="title">
        <h1>{t('timeoff.title')}</h1>
        <InfoButton
          label={t('timeoff.title')}
          title={t('timeoff.title')}
          paragraphs={([1, 2, 3] as const).map((nth) => t(`timeoff.info.p${nth}`))}
        />
      </header>
      <Segment
        wide
        label={t('timeoff.title')}
        value={tab}
        options={TIME_OFF_TABS.map((value) => ({
          value,
          label: t(`timeoff.tab.${value}`),
          'data-tour': `timeoff-${value}`,
        }))}
        onChange={(timeOffTab) => useTovrin.setState({ timeOffTab })}
      />
      {timeOff && (
        <div ref={list} role="tabpanel" aria-label={t(`timeoff.tab.${tab}`)}>
          <TabSwitch activeKey={tab} order={TIME_OFF_TABS} className="pt-5.5">
            {tab === 'regular' && (
              <RegularTab {...{ timeOff, worked, weekdays, setWeekdays, lastWeek, setLastWeek, isShown }} />
            )}
            {tab === 'irregular' && <IrregularTab {...{ timeOff, worked, draft, setDraft, isShown }} />}
            {tab === 'calendar' && <TimeOffCalendar timeOff={timeOff} past={past} onRevealRest={revealRest} />}
          </TabSwitch>
        </div>
      )}
      {!draft?.prefilled && <PageCoach flag="timeOffTourSeen" steps={STEPS} />}
    </FullPage>
  );
}
