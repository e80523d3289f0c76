import type { GrowthTrack } from '../../../../shared/progression/view';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { GrowthMeter } from './GrowthMeter';
import { Spider } from './Spider';
import { TRACK_ICON, TRACK_TINT } from './tints';

/** The five strengths: how evenly they have grown, and how far each is. */
export function Attributes({ tracks }: { tracks: readonly GrowthTrack[] }) {
  const t = useT();
  const title = t('growth.attributes');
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
        <p className="growth-foot">{t('growth.attributesHint')}</p>
      </div>
      <div className="tracks">
        {tracks.map((track) => (
          <TrackBar key={track.key} track={track} />
        ))}
      </div>
    </section>
  );
}

function TrackBar({ track: { key, active, level, intoLevel, span } }: { track: GrowthTrack }) {
  const t = useT();
  const name = t(`track.${key}`);
  return (
    <div className={active ? '' : 'opacity-40'}>
      <h3>
        <Icon name={TRACK_ICON[key]} size={14} className="dyed" style={TRACK_TINT[key]} />
        {name}
        <small className="end num">{active ? t('panel.lv', { n: level }) : t('growth.soon')}</small>
      </h3>
      <GrowthMeter label={name} fill={active && span > 0 ? intoLevel / span : 0} color="var(--color-indigo-400)" />
    </div>
  );
}
