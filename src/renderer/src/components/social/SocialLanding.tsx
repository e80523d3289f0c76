import type { CSSProperties } from 'react';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { CardSky } from '../pet/CardSky';
import { PetAvatar } from '../pet/PetAvatar';

interface SocialLandingProps {
  onSignUp: () => void;
  onLogIn: () => void;
}

/** What an account brings. Each thing that can be done with others adds its line when it can. */
const GAINS = [{ id: 'cheers', icon: 'thumbs_up' }] as const;

const CROWD = [
  { color: 'rose', at: 17, size: 66 },
  { color: 'mint', at: 32, size: 84 },
  { color: 'tangerine', at: 68, size: 84 },
  { color: 'ocean', at: 83, size: 66 },
];

/** Invites a guest to make an account. */
export function SocialLanding({ onSignUp, onLogIn }: SocialLandingProps) {
  const t = useT();
  return (
    <div className="landing">
      <CardSky className="meeting is-crowd" mood="celebrating">
        {CROWD.map(({ color, at, size }) => (
          <span key={color} className="crowd-pet" style={{ left: `${at}%`, '--side': `${size}px` } as CSSProperties}>
            <PetAvatar pet={{ skin: 'free', color, eyes: 'default', mouth: 'smile', accessory: 'none' }} size={size} />
          </span>
        ))}
      </CardSky>
      <small>{t('social.landing.eyebrow')}</small>
      <h2>{t('social.landing.title')}</h2>
      <p>{t('social.landing.subtitle')}</p>
      <ul>
        {GAINS.map(({ id, icon }) => (
          <li key={id}>
            <Icon name={icon} />
            <b>{t(`social.landing.${id}.title`)}</b>
            <span>{t(`social.landing.${id}.desc`)}</span>
          </li>
        ))}
      </ul>
      <Button look="main" size="lg" onClick={onSignUp}>
        {t('social.landing.cta')}
      </Button>
      <Button look="bare" onClick={onLogIn}>
        {t('social.landing.login')}
      </Button>
    </div>
  );
}
