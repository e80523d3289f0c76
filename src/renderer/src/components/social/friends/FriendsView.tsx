import { memo, useEffect, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import { type Friend, type FriendRequest, friends } from '../../../store/others/friends';
import { useFresh, useOffline } from '../../../store/reading';
import { scopeCurrent, scopeTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { apiErrorText } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { CloseButton } from '../../kit/CloseButton';
import { useMask } from '../../kit/mask';
import { OriginDialog } from '../../kit/OriginDialog';
import { Refresh } from '../../kit/Refresh';
import { SkeletonRows } from '../../kit/Skeleton';
import { useToast } from '../../kit/toasts';
import { useBusy } from '../../kit/useBusy';
import { useFadeThenRemove } from '../../kit/useLeaving';
import { useLong } from '../../kit/useLong';
import { useReflow } from '../../kit/useReflow';
import { type SocialTabProps, useWays } from '../../panel/ways';
import { ProfileDialog } from '../profile/ProfileDialog';
import { FriendDialog } from './FriendDialog';
import { type Asked, FriendRow } from './FriendRow';
import { Invite } from './Invite';
import { Meeting } from './Meeting';
import { Requests } from './Requests';

/** Coming and going is told live; this is for the rest. */
const EVERY_MS = 120_000;
const REFRESH_REST_MS = 4000;

/** The user's friends. Requests of others are answered among the notices. */
export function FriendsView({ adding, onAdded, showTab }: SocialTabProps) {
  const t = useT();
  const mask = useMask();
  const offline = useOffline();
  const toSettings = useWays().wayTo('settings');
  useFresh(
    friends,
    useTovrin((state) => state.socialPulse),
    EVERY_MS,
  );
  const { value: known, failed, error } = friends.use();
  const toast = useToast();
  const { busy: answering, run } = useBusy();
  const [parting, setParting] = useState(false);
  const busy = answering || parting;
  const [dialog, open] = useState<Asked>();
  const [viewed, view] = useState<Id>();
  const { removing, fadeThenRemove, prune } = useFadeThenRemove(setParting);
  useEffect(() => {
    if (known) prune(known.friends.map(({ friendship_id }) => String(friendship_id)));
  }, [known, prune]);

  /** Until then, nothing that has been done is offered again. */
  const reread = async () => {
    await useTovrin.getState().refreshSocialNow(['friends']);
    await friends.refresh();
  };
  /** Says why, also to a user who is far down in the list. */
  const refusals = () => {
    const ticket = scopeTicket();
    return (error: unknown) => void (scopeCurrent(ticket) && toast(apiErrorText(t, error), 'warning'));
  };
  const part = ({ friendship_id }: Friend, leave: () => Promise<void>) => {
    if (offline) return;
    fadeThenRemove(String(friendship_id), leave, reread, refusals());
  };
  const button = ({ name }: FriendRequest, text: string, operation: () => Promise<unknown>) => ({
    size: 'sm' as const,
    disabled: busy || offline,
    'aria-label': `${text}: ${mask(name)}`,
    onClick: () => run(operation, reread, refusals()),
    children: text,
  });
  // Who was away when the dialog opened may have come since.
  const nowOf = (friend: Friend) =>
    known?.friends.find(({ friendship_id }) => friendship_id === friend.friendship_id) ?? friend;
  const { remove } = window.api.friends;
  // Nobody with friends sees the code come and go.
  const long = useLong();
  const hasFriends = known !== undefined && known.friends.length > 0;
  return (
    <div className="friends">
      {!hasFriends && (known || failed || long) && <Invite />}
      {adding && <InviteDialog onClose={onAdded} />}
      <section>
        <header className="friends-head">
          <h2>{t('friends.yourFriends')}</h2>
          <Refresh refresh={askAnew} disabled={offline} restMs={REFRESH_REST_MS} />
          <Button look="bare" size="sm" onClick={() => toSettings({ tab: 'social' })}>
            {t('friends.manageAccess')}
          </Button>
        </header>
        {known && known.incoming.length > 0 && (
          <div className="wishes-elsewhere">
            <p>{t('friends.requestWaiting')}</p>
            <Button size="sm" onClick={() => showTab('notifications')}>
              {t('notif.view')}
            </Button>
          </div>
        )}
        {!known && (failed ? <ApiErrorNotice error={error} onRetry={friends.refresh} /> : <Waiting />)}
        {known && !hasFriends && (
          <Meeting>
            <p>{t('friends.noFriends')}</p>
          </Meeting>
        )}
        {hasFriends && <Rows friends={known.friends} {...{ offline, removing }} onView={view} onAct={open} />}
      </section>
      {known && (
        <Requests title={t('friends.pending')} requests={known.outgoing}>
          {(request) => (
            <Button look="bare" {...button(request, t('friends.cancel'), () => remove(request.friendship_id))} />
          )}
        </Requests>
      )}
      {dialog && (
        <FriendDialog
          {...dialog}
          friend={nowOf(dialog.friend)}
          offline={offline}
          onClose={() => open(undefined)}
          onPart={(leave) => part(dialog.friend, leave)}
        />
      )}
      {viewed !== undefined && <ProfileDialog userId={viewed} onClose={() => view(undefined)} onChanged={reread} />}
    </div>
  );
}

/** Of many friends, the browser lays out and paints those in sight: so few at a time that no frame is missed for them. */
const GROUP = 4;
const groupsOf = (all: readonly Friend[]) =>
  Array.from({ length: Math.ceil(all.length / GROUP) }, (_, nth) => all.slice(nth * GROUP, (nth + 1) * GROUP));

interface RowsProps {
  friends: readonly Friend[];
  offline: boolean;
  removing: ReadonlySet<string>;
  onView: (user: Id) => void;
  onAct: (asked: Asked) => void;
}

/** The page around them is drawn anew as the user scrolls, and with each dialog: they are not. */
const Rows = memo(function Rows({ friends, offline, removing, onView, onAct }: RowsProps) {
  const row = useReflow();
  return groupsOf(friends).map((some, nth) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: it is a place in the list.
    <ul key={nth} className="friends-list">
      {some.map((friend) => {
        const id = String(friend.friendship_id);
        return (
          <FriendRow
            key={id}
            ref={row(id)}
            {...{ friend, offline }}
            leaving={removing.has(id)}
            {...{ onView, onAct }}
          />
        );
      })}
    </ul>
  ));
});

async function askAnew(): Promise<void> {
  await useTovrin.getState().pushSocialProfile();
  await window.api.social.invalidate(['friends']).catch(() => undefined);
  await friends.refresh();
}

const Waiting = () => useLong() && <SkeletonRows count={3} height={56} gap={12} />;

function InviteDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  return (
    <OriginDialog onClose={onClose} z={60} ariaLabel={t('friends.addTitle')} className="invite-dialog">
      {(close) => (
        <>
          <Meeting mood="resting" />
          <CloseButton onClick={close} />
          <Invite autoFocus />
        </>
      )}
    </OriginDialog>
  );
}
