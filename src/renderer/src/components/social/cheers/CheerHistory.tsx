import { useEffect, useState } from 'react';
import type { CatalogKey } from '../../../../../i18n/translate';
import type { Id } from '../../../../../shared/read';
import { useT } from '../../../useT';
import { Collapse } from '../../kit/Collapse';
import { Icon } from '../../kit/Icon';
import { Press } from '../../kit/Press';
import { PrivateLine } from '../../kit/Private';
import { useTickingNow } from '../../kit/useTickingNow';
import { type CheerHistoryItem, readCheerHistory } from './history';
import { fmtCheerTime } from './times';

interface CheerHistoryProps {
  friendshipId: Id;
  friendName: string;
}

/** The cheers that the two have sent each other so far, folded away until they are asked for. */
export function CheerHistory({ friendshipId, friendName }: CheerHistoryProps) {
  const t = useT();
  const [open, setOpen] = useState(false);
  const [items, setItems] = useState<readonly CheerHistoryItem[]>();
  useEffect(() => {
    let late = false;
    window.api.friends.cheerHistory(friendshipId).then(
      (answer) => late || setItems(readCheerHistory(answer)),
      () => late || setItems([]),
    );
    return () => {
      late = true;
    };
  }, [friendshipId]);
  return (
    <section className="cheer-history">
      <Press aria-expanded={open} onClick={() => setOpen(!open)}>
        {t('cheer.history.title')}
        {items && items.length > 0 && ` (${items.length})`}
        <Icon name="chevron_down" size={14} />
      </Press>
      <Collapse open={open}>
        {!items && <p>…</p>}
        {items?.length === 0 && <p>{t('cheer.history.empty')}</p>}
        {items && items.length > 0 && <Rows items={items} friendName={friendName} />}
      </Collapse>
    </section>
  );
}

function Rows({ items, friendName }: { items: readonly CheerHistoryItem[]; friendName: string }) {
  const now = useTickingNow(true);
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: without it the keyboard could not scroll the list.
    <ul tabIndex={0}>
      {items.map((item) => (
        <CheerHistoryRow key={item.id} {...{ item, friendName, now }} />
      ))}
    </ul>
  );
}

function answerKey({ direction, reply_id, ignored }: CheerHistoryItem) {
  const isMine = direction === 'received';
  if (reply_id) return isMine ? 'cheer.hist.youReplied' : 'cheer.hist.theyReplied';
  if (ignored) return isMine ? 'cheer.hist.youDidntReply' : 'cheer.hist.theyDidntReply';
  return isMine ? 'cheer.hist.awaitingYou' : 'cheer.hist.awaitingThem';
}

interface CheerHistoryRowProps {
  item: CheerHistoryItem;
  friendName: string;
  now: number;
}

function CheerHistoryRow({ item, friendName, now }: CheerHistoryRowProps) {
  const t = useT();
  /** A newer version may have sent what this one has no words for. */
  const said = (key: string) => t(key as CatalogKey & 'common.close');
  const reply = item.reply_id ? said(`cheer.reply.${item.reply_id}`) : '';
  return (
    <li>
      <header>
        <PrivateLine render={(p) => t(`cheer.dir.${item.direction}`, { name: p(friendName) })} />
        <time dateTime={item.at}>{fmtCheerTime(t, item.at, now)}</time>
      </header>
      <p>{said(`cheer.msg.${item.message_id}`)}</p>
      <small>
        <PrivateLine render={(p) => t(answerKey(item) as 'cheer.hist.theyReplied', { name: p(friendName), reply })} />
      </small>
    </li>
  );
}
