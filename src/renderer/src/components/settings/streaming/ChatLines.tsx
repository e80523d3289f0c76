import { useState } from 'react';
import type { StreamProfile } from '../../../../../shared/stream';
import { useT } from '../../../useT';
import { CopyButton } from '../../kit/CopyButton';
import { Segment } from '../../kit/Segment';

const BOTS = [
  { value: 'nightbot', label: 'Nightbot' },
  { value: 'streamelements', label: 'StreamElements' },
  { value: 'fossabot', label: 'Fossabot' },
] as const;
type Bot = (typeof BOTS)[number]['value'];
const COMMANDS = ['focus', 'streak', 'group', 'join', 'constellation', 'tovrin'];

/** The lines that teach the user's own bot its commands. */
export function ChatLines({ commands }: Pick<StreamProfile, 'commands'>) {
  const t = useT();
  const [bot, setBot] = useState<Bot>('nightbot');
  const lines = commands[bot];
  if (!lines) return null;
  return (
    <div className="stream-part">
      <Segment wide label={t('chat.bot')} value={bot} options={BOTS} onChange={setBot} />
      <p>{t(bot === 'fossabot' ? 'chat.pasteHintFossabot' : 'chat.pasteHint')}</p>
      {COMMANDS.map((name) => {
        const line = lines[name];
        return (
          line && (
            <div key={`${bot} ${name}`} className="stream-line">
              <code className="stream-code">{line}</code>
              <CopyButton size="sm" text={line} copied={t('chat.copied')} aria-label={`${t('chat.copy')}: !${name}`}>
                {t('chat.copy')}
              </CopyButton>
            </div>
          )
        );
      })}
    </div>
  );
}
