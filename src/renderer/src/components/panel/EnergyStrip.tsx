import { energyColor, useLiveEnergy } from '../../energy';
import { useT } from '../../useT';
import { Tip } from '../kit/Tip';

/** How much energy the pet has, along the lower edge of its host. */
export function EnergyStrip() {
  const t = useT();
  const energy = useLiveEnergy();
  const text = t('panel.energyTip', { n: Math.round(energy) });
  return (
    <Tip text={text} className="energy-strip">
      <span role="img" aria-label={text}>
        <i style={{ width: `${energy}%`, background: energyColor(energy) }} />
      </span>
    </Tip>
  );
}
