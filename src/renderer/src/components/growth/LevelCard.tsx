/*
 * Draws one button that sums up a level: the scene of its tier, its name, the element that the
 * next level brings and a bar for the way through it. The level gives a tier and the tier picks a
 * world from the ladder; the same path is taken again for the level after it to find the element.
 * A part whose world or picture is not there is left out, and the rest still shows.
 */
import { numberFormat } from '../../../../shared/locale';
import { LAST_LADDER_LEVEL, roman, sublevelOfLevel, tierOfLevel } from '../../../../shared/progression/journey';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { LevelTile } from '../journey/LevelTile';
import { clampTier, elementAt, ladder, shareOf } from '../journey/ladder';
import { TierScene } from '../journey/TierScene';
import { useWorlds } from '../journey/useWorlds';
import { elementPicture, useThumb } from '../scenes/thumbs';

interface LevelCardProps {
  level: number;
  /** The tier, and the place in it. */
  title: number;
  rank: number;
  into: number;
  span: number;
  /** Told only of the user's own level. */
  xp?: { into: number; toNext: number };
  onOpenJourney: () => void;
  dataTour?: string;
}

/** Where somebody is on their journey, and what the next level brings. */
export function LevelCard({ level, title, rank, into, span, xp, onOpenJourney, dataTour }: LevelCardProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const { worlds } = useWorlds('once');
  // The tier of the user, not of the card. Without a progression level 1 is taken, so that a
  // higher world is drawn as not yet reached.
  const viewer = useTovrin((state) => tierOfLevel(state.progression?.overallLevel ?? 1));
  const tier = tierOfLevel(level);
  // Tiers count from 1 and the ladder from 0: tier 6 is read at index 5.
  const worldOf = (tier: number) => ladder(worlds)[tier - 1];
  const world = worldOf(tier);
  const next = level + 1;
  const done = next > LAST_LADDER_LEVEL;
  // The next level may already lie in the next tier, so its world is looked up anew. Past the last
  // level it stays undefined, and the element and the picture fall away with it.
  const nextWorld = done ? undefined : worldOf(tierOfLevel(next));
  const element = nextWorld && elementAt(nextWorld, sublevelOfLevel(next));
  const { url } = useThumb(element ? elementPicture(element) : null);
  const { format } = numberFormat(lang, { maximumFractionDigits: 0 });
  const name = t('growth.levelTitle', { level, stage: t(`title.${clampTier(title)}` as 'title.1'), rank: roman(rank) });
  const way = xp && [t('growth.xpInto', { n: format(xp.into) }), t('growth.xpToNext', { n: format(xp.toNext) })];
  const end = done ? t('growth.noMoreElements') : undefined;
  return (
    <button
      type="button"
      className="level-card"
      aria-description={t('growth.levelingSystem')}
      data-growthtour={dataTour}
      onClick={onOpenJourney}
    >
      <span className="level-line">
        {world && <TierScene world={world} reached={viewer >= tier} glyph={18} calm />}
        <b className="cut">{name}</b>
        {end && <small>{end}</small>}
        {element && url && <LevelTile element={element} url={url} />}
      </span>
      <span className="progress">
        <i style={{ width: `${shareOf(into, Math.max(1, span)) * 100}%` }} />
      </span>
      {way && (
        <span className="pair num">
          {way.map((text) => (
            <span key={text}>{text}</span>
          ))}
        </span>
      )}
    </button>
  );
}
