/*
 * Shows the live energy as a percentage and a meter, with a warning when it is low.
 */
import { writePercent } from '../../../../shared/locale';
import { energyColor, useLiveEnergy } from '../../energy';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { ORANGE } from '../kit/tints';
import { GrowthMeter } from './GrowthMeter';

const LOW = 35;

export function EnergyCard() {
  const t = useT();
  const energy = useLiveEnergy();
  // Used for the warning alone, and rounded first: 34.6 counts as 35 and gives none, 34.4 does.
  // The meter takes the exact value, scaled from 0–100 to 0–1.
  const shown = Math.round(energy);
  const title = t('growth.energy');
  return (
    <section data-growthtour="energy">
      <h2>
        <Icon name="energy" size={16} className="dyed" style={ORANGE} />
        {title}
        <span className="end num">{writePercent(energy, t.lang)}</span>
      </h2>
      <GrowthMeter label={title} fill={energy / 100} color={energyColor(energy)} className="is-slow" />
      {shown < LOW && <p className="growth-low">{t('growth.lowEnergy')}</p>}
      <p className="growth-hint">{t('growth.energyHint')}</p>
    </section>
  );
}
