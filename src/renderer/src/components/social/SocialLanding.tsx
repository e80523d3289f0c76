/*
 * Shows a guest what an account brings, and passes the two buttons on to the callbacks of the page
 * around it. While `useInviteCode` finds a code waiting in the core, the same layout becomes an
 * invitation: the three texts at the top change and the code is shown below them. The code is only
 * peeked at here, and looked up again whenever a link arrives.
 */
import { type CSSProperties, useEffect, useState } from 'react';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { Private } from '../kit/Private';
import { CardSky } from '../pet/CardSky';
import { PetAvatar } from '../pet/PetAvatar';

interface SocialLandingProps {
  onSignUp: () => void;
  onLogIn: () => void;
}

/** The gains of an account. */
const GAINS = [
  { id: 'cofocus', icon: 'cofocus' },
  { id: 'cheers', icon: 'thumbs_up' },
  { id: 'groups', icon: 'groups' },
  { id: 'growth', icon: 'streak' },
] as const;

/**
 * `at` is the distance from the left in percent, `size` the side in pixels. The colours also serve
 * as React keys, so each may appear once.
 */
const CROWD = [
  { color: 'rose', at: 17, size: 66 },
  { color: 'mint', at: 32, size: 84 },
  { color: 'tangerine', at: 68, size: 84 },
  { color: 'ocean', at: 83, size: 66 },
];

/**
 * The code of the group that a link of the guest's leads to. It stays in the core: a guest who signs in finds it among
 * the notices.
 */
function useInviteCode(): string | undefined {
  const [code, setCode] = useState<string>();
  useEffect(() => {
    // Numbers the lookups so that only the latest one counts. If a link arrives while the first
    // peek is under way, the second look makes this 2, and the first answer, with number 1, is
    // dropped.
    let asked = 0;
    const look = async () => {
      asked += 1;
      const nth = asked;
      const link = await window.api.deepLink.peek().catch(() => undefined);
      // A failed peek gives undefined and leaves the code as it was, while null, for no link,
      // clears it.
      if (link !== undefined && nth === asked) setCode(link?.code);
    };
    // Listens before the first look, so that no link can slip in between the two.
    const end = window.api.deepLink.onArrived(look);
    void look();
    return () => {
      // Lookups count from 1, so no answer still under way can match this and set state after the
      // unmount.
      asked = -1;
      end();
    };
  }, []);
  return code;
}

/** Invites a guest to make an account. */
export function SocialLanding({ onSignUp, onLogIn }: SocialLandingProps) {
  const t = useT();
  const code = useInviteCode();
  return (
    <div className="landing">
      <CardSky className="meeting is-crowd" mood="celebrating">
        {CROWD.map(({ color, at, size }) => (
          <span key={color} className="crowd-pet" style={{ left: `${at}%`, '--side': `${size}px` } as CSSProperties}>
            <PetAvatar pet={{ skin: 'free', color, eyes: 'default', mouth: 'smile', accessory: 'none' }} size={size} />
          </span>
        ))}
      </CardSky>
      <small>{t(code ? 'groups.inviteLink' : 'social.landing.eyebrow')}</small>
      <h2>{t(code ? 'groups.invitePending.guest' : 'social.landing.title')}</h2>
      <p>{t(code ? 'groups.invitePending.guestHow' : 'social.landing.subtitle')}</p>
      {code && <Private value={code} className="landing-code" />}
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
