import { useEffect, useRef, useState } from 'react';
import type { CatalogKey } from '../../../../../i18n/translate';
import { useTovrin } from '../../../store/index';
import { refusalText } from '../../../store/others/coopRefusal';
import type { CoopState } from '../../../store/others/coopState';
import { useCoopWindowHours } from '../../../store/others/coopWindow';
import type { Friend } from '../../../store/others/friends';
import { friendPresence } from '../../../store/others/presence';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { useMask } from '../../kit/mask';
import { Private, PrivateLine } from '../../kit/Private';
import { Spinner } from '../../kit/Spinner';
import { useForAWhile } from '../../kit/useForAWhile';
import { useTickingNow } from '../../kit/useTickingNow';
import { FriendFace } from '../../social/friends/FriendFace';
import { DuoSkyInviteDialog } from './DuoSkyInviteDialog';
import {
  busyLine,
  clockNeeded,
  DUO_SINGLE_COLUMN,
  type DuoBlock,
  type DuoEntry,
  type DuoSection,
  duoBlock,
  duoFriendCards,
  duoPicture,
  duoSections,
  friendAvailability,
  rereadDue,
} from './duo';
import { Mate, Mates } from './Mates';
import { lapsesLabel, secondsLeft, waitLabel } from './times';

interface DuoFriendCardsProps {
  state?: CoopState;
  readAt: number;
  friends?: readonly Friend[];
  offline: boolean;
  busy: boolean;
  /** Does it, and has everything read again. */
  run: (operation: () => Promise<unknown>, refused: (error: unknown) => void) => void;
  onOpenSky: (id: number) => void;
  onOpenFriends: () => void;
  /** Something has changed on the other side. */
  onChanged: () => void;
  /** The first answer is on its way. */
  loading?: boolean;
}

const SECTIONS: Record<DuoSection['kind'], CatalogKey & `coop.duo.section${string}`> = {
  running: 'coop.duo.sectionRunning',
  invites: 'coop.duo.sectionInvites',
  available: 'coop.duo.sectionAvailable',
  others: 'coop.duo.sectionOthers',
  all: 'coop.duo.sectionAll',
  busy: 'coop.duo.sectionBusy',
};

const NOTE_MS = 10_000;

/** The user's friends: those who have asked, those who can be asked, and those who are busy, with the end of that. */
export function DuoFriendCards(props: DuoFriendCardsProps) {
  const { state, readAt, friends, offline, busy, run, onOpenSky, onOpenFriends, onChanged, loading = false } = props;
  const t = useT();
  const hours = useCoopWindowHours();
  const [inviting, setInviting] = useState<Friend>();
  const [refused, setRefused] = useForAWhile<{ friend: Friend; error: unknown }>(NOTE_MS);

  const picture = duoPicture(state);
  const block = duoBlock(state, friends);
  const now = useTickingNow(clockNeeded(state, block, Date.now()));
  const due = rereadDue(state, block, readAt, now);
  const asked = useRef<string>(undefined);
  useEffect(() => {
    if (due && due !== asked.current) onChanged();
    asked.current = due;
  }, [due, onChanged]);

  const act = (friend: Friend, operation: () => Promise<unknown>) => {
    if (offline || busy) return;
    setRefused(undefined);
    run(operation, (error) => setRefused({ friend, error }));
  };
  const availOf = ({ user_id }: Friend) => friendAvailability(state, user_id, now);
  const { entries } = duoFriendCards(friends ?? [], picture, block, t.lang, undefined, availOf);
  const all = { label: t('coop.duo.allFriends'), onClick: onOpenFriends };
  return (
    <>
      {!state && <DuoStateUnknown loading={loading && !offline} />}
      {block && <DuoBanner block={block} readAt={readAt} now={now} />}
      {friends?.length === 0 && (
        <div className="mates-none">
          <Icon name="add_friend" />
          <p>{t('coop.duo.noFriends')}</p>
          <Button look="main" onClick={onOpenFriends}>
            {t('friends.addTitle')}
          </Button>
        </div>
      )}
      {duoSections(entries).map(({ kind, entries }, nth) => (
        <Mates
          key={kind}
          title={t(SECTIONS[kind])}
          more={nth === 0 ? all : undefined}
          single={DUO_SINGLE_COLUMN.includes(kind)}
        >
          {entries.map((entry) => (
            <FriendCard
              key={entry.friend.user_id}
              {...{ entry, offline, now }}
              off={busy || offline}
              onInvite={state && (() => setInviting(entry.friend))}
              act={(operation) => act(entry.friend, operation)}
              onOpenSky={onOpenSky}
            >
              {refused?.friend.user_id === entry.friend.user_id && (
                <small className="text-warning" role="alert">
                  <PrivateLine
                    render={(p) =>
                      refusalText(
                        t,
                        refused.error,
                        { them: p(entry.friend.name), partner: p(picture.live?.partnerName) },
                        hours,
                      )
                    }
                  />
                </small>
              )}
            </FriendCard>
          ))}
        </Mates>
      ))}
      {inviting && (
        <DuoSkyInviteDialog
          friendshipId={inviting.friendship_id}
          userId={inviting.user_id}
          name={inviting.name}
          pet={inviting.pet}
          online={offline ? undefined : inviting.online}
          onSent={onChanged}
          onClose={() => setInviting(undefined)}
        />
      )}
    </>
  );
}

function DuoStateUnknown({ loading }: { loading: boolean }) {
  const t = useT();
  return (
    <p className="mates-note" role="status">
      {loading ? <Spinner /> : <Icon name="coop_sky" size={16} />}
      {t(loading ? 'coop.duo.stateLoading' : 'coop.duo.stateUnknown')}
    </p>
  );
}

/** Why nobody can be asked now. */
function DuoBanner({ block, readAt, now }: { block: DuoBlock; readAt: number; now: number }) {
  const t = useT();
  const says = (p: (name: string | undefined) => string): string => {
    if (block.kind === 'wait') {
      if (block.seconds === undefined) return t('coop.refusal.cooldown');
      return t('coop.duo.nextIn', { time: waitLabel(t, secondsLeft(block.seconds, readAt, now)) });
    }
    const name = p(block.name);
    if (block.kind === 'pending') return name ? t('coop.duo.waitingOn', { name }) : t('coop.refusal.pending');
    if (block.stopped) return name ? t('coop.duo.notOverWith', { name }) : t('coop.duo.notOver');
    return name ? t('coop.refusal.liveWith', { name }) : t('coop.refusal.live');
  };
  const isNamed = block.kind !== 'wait' && block.name;
  return <p className="mates-note">{isNamed ? <PrivateLine render={says} /> : says((name) => name ?? '')}</p>;
}

interface FriendCardProps {
  entry: DuoEntry;
  offline: boolean;
  now: number;
  /** Its buttons cannot be pressed now. */
  off: boolean;
  /** Missing while nobody knows whether they may be asked. */
  onInvite?: () => void;
  act: (operation: () => Promise<unknown>) => void;
  onOpenSky: (id: number) => void;
  children?: React.ReactNode;
}

function FriendCard({ entry, offline, now, off, onInvite, act, onOpenSky, children }: FriendCardProps) {
  const t = useT();
  const mask = useMask();
  const { friend, card } = entry;
  const status = useStatus(entry, now);
  const { dot, dim, focusing, tipKey } = friendPresence(friend, offline);
  const free = (card.kind === 'invite' || card.kind === 'blocked') && status !== undefined;
  const small = { size: 'sm', disabled: off } as const;
  return (
    <Mate
      className={card.kind === 'invitedYou' ? 'is-asking' : undefined}
      face={
        <FriendFace
          name={friend.name}
          pet={friend.pet}
          online={dot ? true : dim ? false : undefined}
          presence={tipKey && t(tipKey)}
        />
      }
      onOpen={card.kind === 'withYou' ? () => onOpenSky(card.challengeId) : undefined}
      label={`${mask(friend.name)}: ${status}`}
      end={
        <>
          {focusing && (
            <span className="chip is-now">
              <span className="dot is-running" />
              <span>{t('friends.focusing')}</span>
            </span>
          )}
          {card.kind === 'invitedYou' && (
            <>
              <Button look="bare" {...small} onClick={() => act(() => window.api.coop.decline(card.requestId))}>
                {t('coop.decline')}
              </Button>
              <Button look="main" {...small} onClick={() => act(() => window.api.coop.accept(card.requestId))}>
                {t('coop.accept')}
              </Button>
            </>
          )}
          {card.kind === 'inviteSent' && (
            <Button {...small} onClick={() => act(() => window.api.coop.withdraw(card.requestId))}>
              {t('coop.withdraw')}
            </Button>
          )}
          {card.kind === 'withYou' && <Icon name="chevron_right" size={16} />}
          {card.kind === 'invite' && onInvite && (
            <Button {...small} onClick={onInvite}>
              {t('coop.duo.invite')}
            </Button>
          )}
        </>
      }
    >
      <Private value={friend.name} className="mate-name cut" />
      {status && <small className={free ? 'is-free' : undefined}>{status}</small>}
      {children}
    </Mate>
  );
}

/** The line about a friend on their card. */
function useStatus({ card, avail }: DuoEntry, now: number): string | undefined {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  switch (card.kind) {
    case 'invitedYou':
      return t('coop.duo.invitedYou');
    case 'inviteSent': {
      const n = lapsesLabel(t, card.expiresAt, now);
      return n ? t('coop.duo.inviteSentLapses', { n }) : t('coop.duo.inviteSent');
    }
    case 'withYou':
      return t(card.left ? 'coop.duo.friendLeft' : 'coop.duo.withYou');
    case 'unavailable':
      return avail.kind === 'busy' ? busyLine(t, avail, now, lang) : undefined;
    default:
      return avail.kind === 'available' ? t('coop.duo.available') : undefined;
  }
}
