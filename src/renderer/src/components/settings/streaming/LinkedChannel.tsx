import type { ReactNode } from 'react';
import type { TwitchStatus, TwitchSwitch } from '../../../../../shared/stream';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CopyButton } from '../../kit/CopyButton';
import { PrivateLine } from '../../kit/Private';
import { Remark } from '../../kit/Remark';
import { SettingCheck } from '../../kit/SettingRow';

/** The product's own bot, which posts in the channel's chat. */
const TWITCH_BOT_LOGIN = 'tovrinbot';

const PLAIN = ['chatFocus', 'chatBreak', 'markers', 'reacts'] as const;
const POINTS = [
  { key: 'rewardCheer', reward: 'cheer', hint: null },
  { key: 'rewardSoundscape', reward: 'soundscape', hint: 'twitch.points.soundscapeHint' },
  { key: 'rewardHat', reward: 'hat', hint: 'twitch.points.hatHint' },
] as const;
const POINTS_ERRORS = { 'needs-affiliate': 'twitch.points.needAffiliate', failed: 'twitch.points.failed' } as const;

interface LinkedChannelProps {
  status: TwitchStatus;
  busy: boolean;
  /** The failure when it was to be unlinked. */
  error: ReactNode;
  onDisconnect: () => void;
  onSwitch: (key: TwitchSwitch, on: boolean) => void;
}

/** The program's work on the user's channel, and the rewards for viewers' points. */
export function LinkedChannel({ status, busy, error, onDisconnect, onSwitch }: LinkedChannelProps) {
  const t = useT();
  const { login, botReady, botHeld, switches, pointsError } = status;
  return (
    <>
      <div className="stream-part">
        <div className="stream-line">
          <PrivateLine
            className="stream-name"
            render={(p) => t('twitch.connectedAs', { login: p(`@${login ?? ''}`) })}
          />
          <Button size="sm" busy={busy} data-next onClick={onDisconnect}>
            {t('twitch.disconnect')}
          </Button>
        </div>
        {error}
        {!botReady && <Remark tone="warning">{t('twitch.botNotReady')}</Remark>}
        {botHeld && (
          <div className="failure">
            <Remark tone="warning">{t('twitch.botHeld', { bot: TWITCH_BOT_LOGIN })}</Remark>
          </div>
        )}
        <div className="stream-line">
          <p>{t('twitch.modTip', { bot: TWITCH_BOT_LOGIN })}</p>
          <CopyButton size="sm" text={`/mod ${TWITCH_BOT_LOGIN}`} copied={t('twitch.modCopied')} copiedMs={2000}>
            {t('twitch.modCopy')}
          </CopyButton>
        </div>
        <Live {...status} />
      </div>
      {PLAIN.map((key) => (
        <SettingCheck
          key={key}
          title={t(`twitch.sw.${key}`)}
          checked={switches[key]}
          onChange={(on) => onSwitch(key, on)}
        />
      ))}
      <div className="stream-part stream-points">
        <h4>{t('twitch.points.title')}</h4>
        <p>{t('twitch.points.body')}</p>
      </div>
      {POINTS.map(({ key, reward, hint }) => {
        const problem = pointsError[reward];
        return (
          <SettingCheck
            key={key}
            title={t(`twitch.points.${reward}`)}
            hint={hint ? t(hint) : undefined}
            warning={problem && t(POINTS_ERRORS[problem])}
            checked={switches[key]}
            onChange={(on) => onSwitch(key, on)}
          />
        );
      })}
    </>
  );
}

function Live({ live, listening }: TwitchStatus) {
  const t = useT();
  if (!live && !listening) return null;
  return (
    <p className={`stream-live ${live ? 'is-live' : ''}`} role="status">
      <span className="dot" />
      {t(live ? 'twitch.status.live' : 'twitch.status.offline')}
    </p>
  );
}
