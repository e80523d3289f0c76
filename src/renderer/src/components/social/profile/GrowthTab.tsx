/*
 * Draws the levels of a profile as a spider and as bars, both from one list of rows. Their levels
 * come from the profile and the user's own from the store. On the user's own profile the store
 * serves for both, and the choice to compare is not offered.
 */
import { useState } from 'react';
import { ASPECTS, type Aspect } from '../../../../../shared/progression/document';
import type { GrowthTrack } from '../../../../../shared/progression/view';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { TrackBar } from '../../growth/Attributes';
import { Spider } from '../../growth/Spider';
import { TRACK_ICON, TRACK_TINT } from '../../kit/tints';
import { Ticked } from '../friends/Ticked';
import type { UserProfile } from './profile';

const THEIRS = 'var(--color-teal-400)';
const MINE = 'var(--color-indigo-400)';

/**
 * One constant for when there is no progression. A literal in the selector would be a new array,
 * and so a different value, at each call.
 */
const NONE: readonly GrowthTrack[] = [];

/** Their strengths, beside the user's own if they like. */
export function GrowthTab({ profile: { relation, tracks, trackProgress } }: { profile: UserProfile }) {
  const t = useT();
  const own = useTovrin((state) => state.progression?.tracks ?? NONE);
  const [compared, compare] = useState(false);
  const isSelf = relation === 'self';
  // A track that is missing or not active counts as level 0 with an empty bar. Otherwise the fill
  // is a share: 30 into a span of 120 gives 0.25, and a span of 0 gives 0 instead of a division by
  // it.
  const mine = (key: Aspect) => {
    const track = own.find((one) => one.key === key && one.active);
    if (!track) return { level: 0, fill: 0 };
    return { level: track.level, fill: track.span > 0 ? track.intoLevel / track.span : 0 };
  };
  // The highest level in these rows also sets the spider's scale, with 5 percent of room above it,
  // but at least 1. A highest level of 30 gives 32, and all zeros give 1, so the scale is never 0.
  const rows = ASPECTS.map((key) => {
    // The profile has its progress in percent, which is brought to the same share that mine()
    // gives: 40 becomes 0.4.
    const their = isSelf ? mine(key) : { level: tracks[key], fill: trackProgress[key] / 100 };
    return { key, ...their, mine: mine(key).level };
  });
  // Also while they are not compared, so that the shape stays as it is when they are.
  const most = Math.max(0, ...rows.flatMap(({ level, mine }) => [level, mine]));
  const levelText = (n: number) => t('panel.lv', { n });
  return (
    <div className="profile-halves">
      <div>
        <Spider
          axes={rows.map(({ key, level }) => ({
            label: t(`track.${key}`),
            value: level,
            icon: TRACK_ICON[key],
            tint: TRACK_TINT[key],
          }))}
          label={t('growth.attributes')}
          size={190}
          max={most + Math.max(1, Math.ceil(most * 0.05))}
          accent={THEIRS}
          overlay={compared ? rows.map(({ mine }) => ({ value: mine })) : undefined}
          overlayAccent={MINE}
          valueLabel={levelText}
        />
        {!isSelf && <Ticked label={t('profile.compareSpider')} checked={compared} onChange={compare} />}
      </div>
      <div className="tracks">
        {rows.map(({ key, level, fill }) => (
          <TrackBar key={key} track={key} level={levelText(level)} fill={fill} color={THEIRS} />
        ))}
      </div>
    </div>
  );
}
