import { useRef } from 'react';
import type { CatalogKey } from '../../../../../i18n/translate';
import { type Cheer, type CheerReply, cheerMessage } from '../../../../../shared/cheers';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useMask } from '../../kit/mask';
import { OriginDialog } from '../../kit/OriginDialog';
import { PrivateLine } from '../../kit/Private';
import { CheerSender } from './CheerSender';
import { fmtAgo } from './times';

interface CheerShortDialogProps {
  cheer: Cheer;
  onRespond: (reply: CheerReply) => void;
  onIgnore: () => void;
  /** Put away without an answer. */
  onClose: () => void;
}

/** A cheer to be read and answered. It opens by itself: the first focus is on its panel, so that no stray key answers. */
export function CheerShortDialog({ cheer, onRespond, onIgnore, onClose }: CheerShortDialogProps) {
  const t = useT();
  const mask = useMask();
  const answer = useRef(onClose);
  const says = { name: mask(cheer.from) };
  return (
    <OriginDialog
      onClose={() => answer.current()}
      z={80}
      focusPanel
      ariaLabel={t('cheer.sentYou', says)}
      className="cheer-short"
    >
      {(close) => {
        const end = (how: () => void) => () => {
          answer.current = how;
          close();
        };
        return (
          <>
            <CheerHead cheer={cheer} />
            <CheerWords cheer={cheer} onRespond={(reply) => end(() => onRespond(reply))()} onIgnore={end(onIgnore)} />
          </>
        );
      }}
    </OriginDialog>
  );
}

/** Its sender, and its time. */
export function CheerHead({ cheer }: { cheer: Cheer }) {
  const t = useT();
  return (
    <header>
      <CheerSender cheer={cheer} size={32} />
      <p>
        <PrivateLine render={(p) => t('cheer.sentYou', { name: p(cheer.from) })} />
      </p>
      <time dateTime={cheer.at}>{fmtAgo(t, cheer.at, Date.now())}</time>
    </header>
  );
}

interface CheerWordsProps {
  cheer: Cheer;
  onRespond: (reply: CheerReply) => void;
  /** Where it can also be ignored. */
  onIgnore?: () => void;
}

/** Its message, and the answers to it. One that only a newer version knows can still be ignored. */
export function CheerWords({ cheer, onRespond, onIgnore }: CheerWordsProps) {
  const t = useT();
  return (
    <>
      <p className="cheer-words">{t(`cheer.msg.${cheer.message_id}` as CatalogKey & 'common.close')}</p>
      <footer>
        {onIgnore && (
          <Button look="bare" size="sm" onClick={onIgnore}>
            {t('cheer.ignore')}
          </Button>
        )}
        {cheerMessage(cheer.message_id)?.replies.map((reply) => (
          <Button key={reply} size="sm" onClick={() => onRespond(reply)}>
            {t(`cheer.reply.${reply}`)}
          </Button>
        ))}
      </footer>
    </>
  );
}
