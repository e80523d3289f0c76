/*
 * Renders one tier of the user's own journey, with its world, its chip and a cell for each level.
 * Pictures wait until the section comes near the viewport, and then all of the tier's elements are
 * loaded at once. The store says whether this tier's sky is the chosen background and which
 * sublevels are hidden in it; only then do reached levels offer a toggle. SkyButton, in the header
 * of a tier that is not locked, switches between that sky and the default backdrop.
 */
import { useEffect } from 'react';
import type { BackgroundScene, JourneyTier } from '../../../../shared/media/scenes';
import { isUnlocked, overallLevelFor } from '../../../../shared/progression/journey';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { useNear } from '../kit/useNear';
import { Blob } from '../pet/Blob';
import { chooseScene } from '../scenes/chooseScene';
import { elementPicture, loadThumb } from '../scenes/thumbs';
import type { JourneyElementView } from './JourneyElementDialog';
import { LevelCell } from './LevelCell';
import { elementAt, LEVELS_IN_TIER, tierState } from './ladder';
import { StageIcon } from './StageIcon';
import { TierChip } from './TierChip';
import { TierScene } from './TierScene';

interface TierSectionProps {
  scene: JourneyTier;
  /** The worlds are still to come. */
  pending: boolean;
  currentTier: number;
  /**
   * Counted from 1 within the tier, while currentLevel runs on over all tiers.
   */
  currentSublevel: number;
  currentLevel: number;
  /**
   * A share from 0 to 1, drawn only on the level right after currentLevel.
   */
  progressFrac: number;
  /** The user is led to the tier, or to one of its levels. */
  shown: { tier: number } | { level: number } | null;
  onOpenElement: (view: JourneyElementView) => void;
}

/** One tier of the user's own journey: its world, and what each level brings. */
export function TierSection(props: TierSectionProps) {
  const { scene, pending, currentTier, currentSublevel, currentLevel, progressFrac, shown, onOpenElement } = props;
  const { tier, elements } = scene;
  const t = useT();
  const { near, ref } = useNear(false);
  const state = tierState(tier, currentTier);
  // Undefined until the catalog is there, or if it has no levelling background for this tier; then
  // there is no button and nothing can be toggled.
  const sky = useTovrin(({ backgroundsCatalog }) =>
    backgroundsCatalog?.backgrounds.find((background) => background.isLeveling && background.tier === tier),
  );
  // The check for undefined comes first, as there is no id to compare without a sky.
  const applied = useTovrin(({ background }) => sky !== undefined && background?.id === sky.id);
  // Sublevels, not overall levels; undefined if the tier has no entry, which counts as nothing
  // hidden.
  const hidden = useTovrin(({ journeyHiddenElements }) => journeyHiddenElements[tier]);
  // The target names either a tier or a level, so the key is tested before its value is read.
  const isTierShown = shown !== null && 'tier' in shown && shown.tier === tier;

  useEffect(() => {
    // Runs again once the section is near, and again when the real elements replace the pending
    // ones.
    if (!near) return;
    // Also what has no tile of its own: the sky can be chosen without a network later.
    for (const element of elements) {
      const picture = elementPicture(element);
      // Not awaited: the tiles take their pictures through their own hook, and this only loads
      // ahead.
      if (picture) void loadThumb(picture);
    }
  }, [near, elements]);

  return (
    <section ref={ref} className={`tier is-${state} ${isTierShown ? 'is-shown' : ''}`}>
      <header>
        <TierScene world={scene} reached={state !== 'locked'} near={near} pending={pending}>
          {state === 'current' && (
            // It only stands there, and rests.
            <span className="tier-pet" inert>
              <Blob mood="idle" size={34} />
            </span>
          )}
        </TierScene>
        <div className="min-w-0 flex-1">
          <h2>
            <StageIcon stage={tier} size={22} />
            <span className="cut">{t(`title.${tier}` as 'title.1')}</span>
          </h2>
          <TierChip state={state} here={t('journey.hereBadge')} />
        </div>
        {state !== 'locked' && sky?.playable && <SkyButton sky={sky} applied={applied} />}
      </header>
      <div className="level-cells">
        {LEVELS_IN_TIER.map((sublevel) => {
          const level = overallLevelFor(tier, sublevel);
          // At tier 3, sublevel 5, levels 21 to 25 are reached. Level 26 stays locked here even
          // though it also gets the progress ring.
          const reached = isUnlocked(tier, sublevel, currentTier, currentSublevel);
          const element = elementAt(scene, sublevel);
          // If one of the three is missing, the cell gets no inSky at all, which is not the same
          // as false: false marks an element that the user has hidden.
          const toggleable = applied && reached && element !== undefined;
          // Tells the dialog what to hide or show; without it the dialog has no such button.
          const toggle = toggleable ? { tier, sublevel } : undefined;
          return (
            <LevelCell
              key={level}
              level={level}
              element={element}
              near={near}
              pending={pending}
              locked={!reached}
              progress={level === currentLevel + 1 ? progressFrac : undefined}
              inSky={toggleable ? !hidden?.includes(sublevel) : undefined}
              shown={shown !== null && 'level' in shown && shown.level === level}
              label={t('journey.levelN', { n: level })}
              onPress={(el, url) => {
                // A locked level opens as well if its picture is there, but is marked as locked
                // and has no toggle.
                if (el && url) onOpenElement({ el, url, level, tier, sublevel, locked: !reached, toggle });
              }}
            />
          );
        })}
      </div>
    </section>
  );
}

/** Puts the tier's world behind the pet, or the theme's own sky again. */
function SkyButton({ sky, applied }: { sky: BackgroundScene; applied: boolean }) {
  const t = useT();
  // Pressing the button of the sky that is already applied takes it away again. The store is read
  // at the time of the press, so the button does not subscribe to it.
  const choose = () => {
    if (applied) useTovrin.getState().setDefaultBackdrop(true);
    else void chooseScene(sky);
  };
  return (
    <IconButton
      label={t(applied ? 'journey.appliedBackground' : 'journey.applyBackground')}
      className={`round sky-btn ${applied ? 'is-set' : ''}`}
      pressed={applied}
      onClick={choose}
    >
      <Icon name="backgrounds" size={16} />
    </IconButton>
  );
}
