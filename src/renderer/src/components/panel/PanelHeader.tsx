/*
 * Draws the top of the panel: a plate with the pet's name and the day's figures, and the tab
 * switcher below it. Minimalist preferences and days off decide which of these appear. The chosen
 * tab belongs to the parent, which gets each choice through onTab, while the figures come straight
 * from the store. Name, title and figures are all wrapped in Way, which opens the page behind
 * them.
 */
import type { ReactNode } from 'react';
import { roman } from '../../../../shared/progression/journey';
import { fmtFocus } from '../../durations';
import { useTovrin } from '../../store/index';
import type { PageKey, PanelTab } from '../../store/places';
import { minimalistAllows } from '../../store/preferences';
import { isRestingToday } from '../../store/timeOff';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { Press } from '../kit/Press';
import { Segment } from '../kit/Segment';
import { ActiveDeviceDot } from './ActiveDeviceDot';
import { EnergyStrip } from './EnergyStrip';
import { useWays } from './ways';

interface PanelHeaderProps {
  tab: PanelTab;
  /** Those that can be chosen now. */
  tabs: readonly PanelTab[];
  onTab: (tab: PanelTab) => void;
}

/** Whose panel it is, what the day has brought so far, and the tabs. */
export function PanelHeader({ tab, tabs, onTab }: PanelHeaderProps) {
  const t = useT();
  const name = useTovrin(minimalistAllows('petName'));
  const stats = useTovrin(minimalistAllows('statsPill'));
  // With a single tab there is nothing to switch to, so the switcher goes even when the preference
  // allows it.
  const switcher = useTovrin(minimalistAllows('tabs')) && tabs.length > 1;
  const resting = useTovrin(isRestingToday);
  // On a day off only tomorrow is planned.
  if (resting && tab !== 'tomorrow') return null;
  // On a day off the plate can still carry the name, but not the figures. If neither is left, the
  // plate itself is dropped, so that no empty box stands there.
  return (
    <div className="panel-header">
      {(name || (stats && !resting)) && (
        <div className="plate island">
          {name && <PetName />}
          {stats && !resting && <Stats />}
        </div>
      )}
      {switcher && (
        <Segment
          value={tab}
          options={tabs.map((value) => ({ value, label: t(`tab.${value}`), 'data-tour': `tab-${value}` }))}
          onChange={onTab}
        />
      )}
    </div>
  );
}

function PetName() {
  const t = useT();
  const petName = useTovrin((state) => state.petName);
  const signedIn = useTovrin((state) => state.account?.signedIn ?? false);
  const syncOn = useTovrin((state) => state.syncOn);
  const activeDevice = useTovrin((state) => state.activeDevice);
  // Stored as a number that picks the text `title.N`, with the rank set behind it in Roman
  // numerals: title 3 at rank 2 reads "(Star II)". Without a title the way to the journey is left
  // out.
  const title = useTovrin((state) => state.progression?.title);
  const rank = useTovrin((state) => state.progression?.titleRank ?? 0);
  return (
    <div className="pet-name">
      <ActiveDeviceDot signedIn={signedIn} syncOn={syncOn} {...activeDevice} />
      <Way to="customize" label={t('customize.title')} className="cut">
        {petName}
      </Way>
      {title && (
        <Way to="journey" label={t('journey.title')} className="flex-none font-normal text-muted text-xs">
          ({t(`title.${title}` as 'title.1')} {roman(rank)})
        </Way>
      )}
    </div>
  );
}

function Stats() {
  const t = useT();
  const minutes = useTovrin((state) => state.progression?.todayFocusMinutes);
  const done = useTovrin((state) => state.progression?.todayCompletions ?? 0);
  // Undefined means that no progression has come yet. A day with 0 minutes is a real figure and is
  // shown.
  if (minutes === undefined) return null;
  return (
    <Way to="growth" label={t('panel.growth')} className="stats num" data-tour="growth">
      <Icon name="clock_time" size={14} />
      <span>{t('panel.focusedToday', { time: fmtFocus(t, minutes) })}</span>
      <span>·</span>
      <Icon name="check" size={14} />
      <span>{t('panel.doneToday', { n: done })}</span>
      <EnergyStrip />
    </Way>
  );
}

interface WayProps {
  to: PageKey;
  /** Where it leads. */
  label: string;
  className: string;
  'data-tour'?: string;
  children: ReactNode;
}

/** A figure of a page leads there. */
function Way({ to, label, children, ...rest }: WayProps) {
  const open = useWays().wayTo(to);
  // The way is called with no argument. Passed on directly as the handler, it would get the click
  // event as its target.
  return (
    <Press tip={label} aria-description={label} onClick={() => open()} {...rest}>
      {children}
    </Press>
  );
}
