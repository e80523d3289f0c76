/*
 * Lays somebody's journey over their profile as a list of tiers that fold open one at a time.
 * Their level sets what is chosen, open and scrolled to at first; after that the rows report back
 * through callbacks, and the state here decides. The viewer's own tier is passed along separately,
 * as it governs which world pictures are asked for. Going back runs through `leave`, which lets
 * the closing animation play before the parent is told.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { defaultJourneyLevel, LAST_LADDER_LEVEL, tierOfLevel } from '../../../../shared/progression/journey';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { BackChevron } from '../kit/BackChevron';
import { useBackHandler } from '../kit/backHandler';
import { CloseButton } from '../kit/CloseButton';
import { focusInto, returnFocus } from '../kit/dialogFocus';
import { reducedMotion } from '../kit/motion';
import { describeDialog } from '../kit/openDialogs';
import { PrivateLine } from '../kit/Private';
import { JourneyElementDialog, type JourneyElementView } from './JourneyElementDialog';
import { clampTier, ladder, shareOf, viewerTier } from './ladder';
import { TierRow } from './TierRow';
import { useWorlds } from './useWorlds';

interface ProfileJourneyProps {
  /** Whose journey it is. */
  name: string;
  level: number;
  /** Their tier, and their place in it. */
  title: number;
  /**
   * A rank of 0 is shown as the first place.
   */
  rank: number;
  /** Their experience since the last level, and what the next one takes. */
  into: number;
  span: number;
  /** Hides it again. */
  onBack: () => void;
  /** Closes the whole dialog that it lies in. */
  onCloseDialog: () => void;
}

const LEAVE_MS = 160;
/** By then it has come in. */
const ARRIVED_MS = 280;

/** The journey of somebody else, over their profile: one tier at a time is open. */
export function ProfileJourney(props: ProfileJourneyProps) {
  const { name, level, title, rank, into, span, onBack, onCloseDialog } = props;
  const t = useT();
  const { worlds, pending } = useWorlds('anew');
  const viewer = useTovrin(viewerTier);
  // The level they work towards: for somebody at 25 it is 26.
  const next = defaultJourneyLevel(level);
  const done = level >= LAST_LADDER_LEVEL;
  // At the end of the ladder there is nothing to work towards; 0 is no level, so no cell is
  // chosen.
  const [selected, select] = useState(done ? 0 : next);
  // The tier that is open, or 0 when all are folded.
  const [open, setOpen] = useState(tierOfLevel(next));
  // Grows and never shrinks: a row keeps its cells when it is folded, so its pictures need not be
  // mounted anew.
  const [everOpened, setEverOpened] = useState<readonly number[]>([open]);
  const [seen, see] = useState<JourneyElementView | null>(null);
  const [leaving, setLeaving] = useState(false);

  // With reduced motion the parent is told at once; otherwise the class changes first, and the
  // effect below tells it after LEAVE_MS.
  const leave = () => {
    if (reducedMotion()) onBack();
    else setLeaving(true);
  };
  // While it is leaving, a further request to go back is dropped, so that the timer alone calls
  // onBack.
  useBackHandler(true, () => !leaving && leave());
  // Calls the latest onBack without being a dependency, so a new function from the parent does not
  // restart the timer.
  const goBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!leaving) return;
    const timer = setTimeout(() => goBack(), LEAVE_MS);
    // If the whole dialog goes away first, onBack is no longer called.
    return () => clearTimeout(timer);
  }, [leaving]);

  const layer = useRef<HTMLElement>(null);
  useEffect(() => {
    // Taken before the focus moves, since the cleanup needs the earlier state to give the focus
    // back.
    const before = describeDialog();
    focusInto({ ...before, panel: layer.current, controls: true });
    return () => returnFocus(before);
  }, []);

  const list = useRef<HTMLUListElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the user is led to the next level once.
  useEffect(() => {
    // Runs again when the worlds have come, and only then scrolls.
    if (pending) return;
    const timer = setTimeout(() => {
      const behavior = reducedMotion() ? 'instant' : 'smooth';
      // The cell is in the document because its tier starts out in everOpened; were it not found,
      // nothing would scroll.
      list.current?.querySelector(`[data-level="${next}"]`)?.scrollIntoView({ block: 'center', behavior });
    }, ARRIVED_MS);
    return () => clearTimeout(timer);
  }, [pending]);

  const toggle = (tier: number) => {
    // Pressing the open tier folds it; pressing another one replaces it.
    setOpen(open === tier ? 0 : tier);
    setEverOpened((tiers) => (tiers.includes(tier) ? tiers : [...tiers, tier]));
  };
  return (
    <section ref={layer} tabIndex={-1} className={`their-journey ${leaving ? 'page-closes' : 'page-opens'}`}>
      <header>
        <BackChevron title={t('profile.tab.general')} onClick={() => !leaving && leave()} />
        <div className="min-w-0 flex-1">
          <h2 className="cut">
            {name ? <PrivateLine render={(p) => t('profile.journey.title', { name: p(name) })} /> : t('journey.title')}
          </h2>
          {done && <p>{t('growth.noMoreElements')}</p>}
        </div>
        <CloseButton onClick={onCloseDialog} />
      </header>
      <ul ref={list} aria-busy={pending} aria-label={pending ? t('profile.journey.loading') : undefined}>
        {ladder(worlds).map((world) => (
          <TierRow
            key={world.tier}
            scene={world}
            pending={pending}
            subjectTier={clampTier(title)}
            subjectSublevel={Math.max(1, rank || 1)}
            nextLevel={done ? undefined : next}
            progress={shareOf(into, span)}
            viewerTier={viewer}
            selected={selected}
            onSelect={select}
            onOpenElement={see}
            open={open === world.tier}
            everOpened={everOpened.includes(world.tier)}
            onToggle={() => toggle(world.tier)}
          />
        ))}
      </ul>
      {seen && <JourneyElementDialog view={seen} onClose={() => see(null)} />}
    </section>
  );
}
