/*
 * Small parts that the list and the dialog of sessions share, so that both name a session, show
 * its origin and offer joining in the same way.
 */
import { useTovrin } from '../../../store/index';
import type { GroupRoom } from '../../../store/others/groupRooms';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { PrivateLine } from '../../kit/Private';
import { Tip } from '../../kit/Tip';

/** A session without a name is called what it is: nobody can reach a button without words. */
export function useNamed(): <Room extends GroupRoom>(room: Room) => Room {
  const t = useT();
  // A name of blanks counts as none. The label goes into a copy, so the room that was passed in
  // keeps its own name.
  return (room) => (room.name.trim() ? room : { ...room, name: t(`groups.session.kind.${room.kind}`) });
}

/** Where a session comes from. */
export function Origin({ isDefault, creatorName }: GroupRoom) {
  const t = useT();
  // This comes first, so a default session shows no creator even if it has one.
  if (isDefault) return <span className="chip">{t('groups.session.default')}</span>;
  if (!creatorName) return null;
  return (
    <span className="chip">
      <PrivateLine render={(hidden) => t('groups.session.by', { name: hidden(creatorName) })} />
    </span>
  );
}

interface JoinOrHereProps {
  room: GroupRoom;
  /** It is what people came to do. */
  main: boolean;
  busy: boolean;
  onJoin: () => void;
}

/**
 * Being here is judged by the store's current group room, not by joined. A session that was joined
 * but is not the current one still gets a button, with another label and the same onJoin. The name
 * in the aria-label tells the buttons of a list apart.
 */
export function JoinOrHere({ room: { id, name, joined }, main, busy, onJoin }: JoinOrHereProps) {
  const t = useT();
  const isHere = useTovrin((state) => state.groupRoom?.id === id);
  if (isHere) {
    return (
      <Tip text={t('groups.session.hereTip')}>
        <span className="chip is-accent">{t('groups.session.here')}</span>
      </Tip>
    );
  }
  const label = t(joined ? 'groups.session.joined' : 'groups.session.join');
  return (
    <Button look={main ? 'main' : undefined} aria-label={`${label}: ${name}`} disabled={busy} onClick={onJoin}>
      {label}
    </Button>
  );
}
