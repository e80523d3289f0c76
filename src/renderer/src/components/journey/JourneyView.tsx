/*
 * Draws the user's own climb as a full page, one section for each tier that the ladder gives. The
 * worlds come from useWorlds, the user's place from the store, and both go down to the sections as
 * props. A pressed level hands its view back up through onOpenElement; it is kept in `seen`, and
 * the dialog is there as long as that is not null.
 */
import { useState } from 'react';
import { overallLevelFor } from '../../../../shared/progression/journey';
import { useTovrin } from '../../store/index';
import type { TargetOf } from '../../store/places';
import { useT } from '../../useT';
import { FullPage } from '../kit/ModalShell';
import { useModalGuard } from '../kit/useModalGuard';
import { useReveal } from '../kit/useReveal';
import type { PageProps } from '../panel/ways';
import { JourneyElementDialog, type JourneyElementView } from './JourneyElementDialog';
import { ladder, shareOf, viewerTier } from './ladder';
import { TierSection } from './TierSection';
import { useWorlds } from './useWorlds';

/** The page of the whole climb, and of where the user is on it. */
export function JourneyView({ onClose, scrollTo }: PageProps<TargetOf<'journey'>>) {
  useModalGuard();
  const t = useT();
  const { worlds, pending } = useWorlds('anew');
  // Without it the place falls back to the values below, and the share of the way is 0, so the
  // next level still gets its ring, at 0%.
  const progression = useTovrin((state) => state.progression);
  const currentTier = useTovrin(viewerTier);
  const serverSublevel = useTovrin((state) => state.journeyServerSublevel);
  // Sublevels count from 1, so a rank of 0 is lifted to 1; only a missing rank lets the server's
  // value in.
  const currentSublevel = Math.max(1, progression?.titleRank ?? serverSublevel);
  const currentLevel = progression?.overallLevel ?? overallLevelFor(currentTier, currentSublevel);
  const [seen, see] = useState<JourneyElementView | null>(null);
  // A tier is brought to its top edge, a single level to the middle.
  const { list, shown } = useReveal(scrollTo ?? null, { block: scrollTo && 'tier' in scrollTo ? 'start' : 'center' });
  return (
    <FullPage onBack={onClose}>
      <header className="page-head">
        <h1>{t('journey.title')}</h1>
      </header>
      <p className="max-w-[480px] text-muted">{t('journey.intro')}</p>
      <section ref={list} aria-busy={pending} aria-label={t(pending ? 'journey.emptyLoading' : 'journey.title')}>
        {ladder(worlds).map((world) => (
          <TierSection
            key={world.tier}
            scene={world}
            pending={pending}
            currentTier={currentTier}
            currentSublevel={currentSublevel}
            currentLevel={currentLevel}
            progressFrac={progression ? shareOf(progression.overallIntoLevel, progression.overallSpan) : 0}
            shown={shown}
            onOpenElement={see}
          />
        ))}
      </section>
      {seen && <JourneyElementDialog view={seen} mode="page" onClose={() => see(null)} />}
    </FullPage>
  );
}
