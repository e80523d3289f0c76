import type { ReactNode } from 'react';
import { Icon } from '../kit/Icon';
import type { IconName } from '../kit/icons';
import type { Tint } from '../kit/tints';
import type { point } from './Points';

interface StatProps {
  label: string;
  icon: IconName;
  tint?: Tint;
  value: ReactNode;
}

/** One figure, among others in `figures`. There it can be a `point` that says more. */
export const Stat = ({ label, icon, tint, value, ...more }: StatProps & Partial<ReturnType<typeof point>>) => (
  <div {...more}>
    <b>
      <Icon name={icon} size={14} className={tint ? 'dyed' : 'text-muted'} style={tint} />
      <span>{value}</span>
    </b>
    <span>{label}</span>
  </div>
);

/** One of what two people have together, among others in `rel-figures`. */
export const RelStat = ({ label, icon, tint, value }: StatProps) => (
  <div>
    <b>
      <Icon name={icon} size={16} className={tint ? 'dyed' : 'text-link'} style={tint} />
      <span>{value}</span>
    </b>
    <span>{label}</span>
  </div>
);
