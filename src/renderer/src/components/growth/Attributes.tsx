/*
 * Draws the growth tracks twice from the same list: as one spider chart for their balance, and as
 * a bar for each with its level and the way to the next. A track that is not active keeps its
 * place in both, with no value and a faded bar, so the chart has the same axes throughout.
 */
import type { Aspect } from '../../../../shared/progression/document';
import type { GrowthTrack } from '../../../../shared/progression/view';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { TRACK_ICON, TRACK_TINT } from '../kit/tints';
import { GrowthMeter } from './GrowthMeter';
import { Spider } from './Spider';

/** The five strengths: how evenly they have grown, and how far each is. */
export function Attributes({ tracks }: { tracks: readonly GrowthTrack[] }) {
  const t = useT();
  const title = t('growth.attributes');
  // The fill is the part of the level already done: 30 into a span of 120 gives 0.25. A span of 0
  // gives an empty bar instead of a division by zero. An inactive track has level 0 in the chart
  // whatever its data says, and its bar reads "soon" instead of a level.
  return (
    <section>
      <div data-growthtour="spider">
        <h2>
          <Icon name="charts" size={16} className="text-muted" />
          {title}
        </h2>
        <Spider
          axes={tracks.map(({ key, active, level }) => ({
            label: t(`track.${key}`),
            value: active ? level : 0,
            icon: TRACK_ICON[key],
            tint: TRACK_TINT[key],
          }))}
          label={title}
          accent="var(--color-indigo-400)"
          valueLabel={(n) => t('panel.lv', { n })}
        />
        <p className="page-foot">{t('growth.attributesHint')}</p>
      </div>
      <div className="tracks">
        {tracks.map(({ key, active, level, intoLevel, span }) => (
          <TrackBar
            key={key}
            track={key}
            level={active ? t('panel.lv', { n: level }) : t('growth.soon')}
            fill={active && span > 0 ? intoLevel / span : 0}
            away={!active}
          />
        ))}
      </div>
    </section>
  );
}

interface TrackBarProps {
  track: Aspect;
  /**
   * Ready to show, so that the caller can put words in place of a level.
   */
  level: string;
  /** Of the way to the next one, 0 to 1. */
  fill: number;
  /** There is none of it yet. */
  away?: boolean;
  /**
   * Colours the meter only; the icon keeps the tint of its track.
   */
  color?: string;
}

/** How far one of the strengths is. */
export function TrackBar({ track, level, fill, away, color = 'var(--color-indigo-400)' }: TrackBarProps) {
  const name = useT()(`track.${track}`);
  return (
    <div className={away ? 'opacity-40' : ''}>
      <h3>
        <Icon name={TRACK_ICON[track]} size={14} className="dyed" style={TRACK_TINT[track]} />
        {name}
        <small className="end num">{level}</small>
      </h3>
      <GrowthMeter label={name} fill={fill} color={color} />
    </div>
  );
}
