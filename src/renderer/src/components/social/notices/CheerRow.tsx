import { memo } from 'react';
import type { CatalogKey } from '../../../../../i18n/translate';
import type { ReceivedCheer } from '../../../../../shared/cheers';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { PrivateLine } from '../../kit/Private';
import { CheerSender } from '../cheers/CheerSender';
import { When } from './When';

/** How the user has answered a cheer; nothing while they have not. */
export function useAnswerSaid({ status, reply_id }: ReceivedCheer): string | undefined {
  const t = useT();
  if (status === 'responded' && reply_id) {
    return t('cheer.hist.youReplied', { reply: t(`cheer.reply.${reply_id}` as CatalogKey & 'common.close') });
  }
  return status === 'ignored' ? t('cheer.hist.youDidntReply') : undefined;
}

interface CheerRowProps {
  cheer: ReceivedCheer;
  /** Reads it in a small dialog, or has the friend's pet bring it once more. */
  onOpen: (cheer: ReceivedCheer, how: 'short' | 'full') => void;
}

/** A cheer that a friend has sent. */
export const CheerRow = memo(function CheerRow({ cheer, onOpen }: CheerRowProps) {
  const t = useT();
  const answered = useAnswerSaid(cheer);
  return (
    <li className={cheer.status === 'queued' ? 'is-new' : 'is-read'}>
      <CheerSender cheer={cheer} size={32} />
      <div>
        <p>
          <PrivateLine render={(p) => t('cheer.sentYou', { name: p(cheer.from) })} />
        </p>
        <p className="cheer-said">{t(`cheer.msg.${cheer.message_id}` as CatalogKey & 'common.close')}</p>
        <small>{answered ?? t('cheer.hist.awaitingYou')}</small>
        <footer>
          <Button size="sm" onClick={() => onOpen(cheer, 'short')}>
            {t('cheer.drawer.short')}
          </Button>
          {cheer.deliver_in_person && (
            <Button size="sm" onClick={() => onOpen(cheer, 'full')}>
              {t('cheer.drawer.full')}
            </Button>
          )}
        </footer>
      </div>
      <When at={cheer.at} />
    </li>
  );
});
