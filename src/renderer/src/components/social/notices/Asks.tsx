/*
 * Shows what waits for the user's answer: requests of friends, invites to groups, and the group
 * behind an opened link. Requests and invites share one busy state, and after an answer, taken or
 * refused, the lists are read anew instead of being changed by hand. The link is apart from this:
 * its part reads it from the store, has a busy state of its own and drops it or has it looked up
 * again. Profiles and group cards open in dialogs above the list.
 */
import { type ReactNode, useState } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import { count, type Id, isRecord, text } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import type { GroupInvite } from '../../../store/invitations';
import { type FriendRequest, friends } from '../../../store/others/friends';
import { findGroup } from '../../../store/others/groups';
import { useOffline } from '../../../store/reading';
import { scopeCurrent, scopeTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { apiErrorText } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { useMask } from '../../kit/mask';
import { Private } from '../../kit/Private';
import { phrase } from '../../kit/phrase';
import { useToast } from '../../kit/toasts';
import { useBusy } from '../../kit/useBusy';
import { PetAvatar } from '../../pet/PetAvatar';
import { ProfileDialog } from '../profile/ProfileDialog';
import type { Filter } from './feed';
import { type GroupCard, GroupCardDialog } from './GroupCardDialog';

interface AsksProps {
  filter: Filter;
  /** Reads anew what the tab shows. */
  refresh: () => Promise<void>;
}

/** The requests that wait for the user's answer, as far as the filter shows them. */
export function useAsks(filter: Filter) {
  // The store may have no value yet, which counts as no requests.
  const requests = friends.use(({ value }) => value?.incoming) ?? [];
  const invites = useTovrin((state) => state.groupInvites);
  const link = useTovrin((state) => state.linkInvite);
  // With "friends" only the requests pass, with "groups" only the invites and the link. A filter
  // other than these and "all" leaves nothing, but the store keeps what is hidden.
  const ofFriends = filter === 'all' || filter === 'friends';
  const ofGroups = filter === 'all' || filter === 'groups';
  return {
    requests: ofFriends ? requests : [],
    invites: ofGroups ? invites : [],
    link: ofGroups ? link : null,
  };
}

/** People and groups that want the user. */
export function Asks({ filter, refresh }: AsksProps) {
  const t = useT();
  const toast = useToast();
  const offline = useOffline();
  const { requests, invites, link } = useAsks(filter);
  // One answer at a time.
  const { busy, run } = useBusy();
  const [card, showCard] = useState<GroupCard>();
  const [person, showPerson] = useState<FriendRequest>();
  // Turns off the buttons of both lists, so a friend cannot be answered while an invite is under
  // way.
  const off = busy || offline;

  /** A refusal is shown; the reading after it shows how things stand. */
  const answer = async (operation: () => Promise<unknown>, after: () => Promise<unknown>) => {
    // The same check as on the buttons, for an answer that reaches this point all the same.
    if (off) return;
    // The reading is done after a refusal too: if a request was withdrawn meanwhile, accepting it
    // fails, and the new list no longer has the row.
    await run(operation, after, (error) => {
      toast(apiErrorText(t, error), 'warning');
      return after();
    });
  };
  // Reads the shared social state first and then what the tab shows, one after the other.
  const answerFriend = (operation: () => Promise<unknown>) =>
    answer(operation, async () => {
      await useTovrin.getState().refreshSocialNow();
      await refresh();
    });
  // The invites are polled before the groups are followed, so the answered row can go first. The
  // pulse tells whoever watches the rooms that something has changed.
  const answerGroup = (operation: () => Promise<unknown>) =>
    answer(operation, async () => {
      const { pollGroupInvites, followGroups, bumpPulse } = useTovrin.getState();
      await pollGroupInvites();
      followGroups();
      bumpPulse('roomsPulse');
    });
  const look = async ({ group_id }: GroupInvite) => {
    // Taken before the request. If the scope changes while the preview is under way, for example
    // to another user, neither the card nor the warning appears.
    const ticket = scopeTicket();
    try {
      // An answer that is no record makes readCard throw, and ends in the same warning as a failed
      // request.
      const answer = readCard(await window.api.groups.publicPreview(group_id));
      if (scopeCurrent(ticket)) showCard(answer);
    } catch {
      if (scopeCurrent(ticket)) toast(t('groups.invite.notPublicAnymore'), 'warning');
    }
  };
  return (
    <>
      {requests.length > 0 && (
        <Section title={t('notif.requests')}>
          {requests.map((request) => (
            <FriendAsk
              key={request.friendship_id}
              request={request}
              disabled={off}
              onLook={() => showPerson(request)}
              onAnswer={(yes) =>
                answerFriend(() => window.api.friends[yes ? 'accept' : 'remove'](request.friendship_id))
              }
            />
          ))}
        </Section>
      )}
      {invites.length > 0 && (
        <Section title={t('groups.invites.title')}>
          {invites.map((invite) => (
            <GroupAsk
              key={invite.invite_id}
              invite={invite}
              disabled={off}
              onLook={() => look(invite)}
              onAnswer={(yes) =>
                answerGroup(async () => {
                  // Returns here, so a declined group never reaches findGroup.
                  if (!yes) return window.api.groups.declineInvite(invite.invite_id);
                  await window.api.groups.acceptInvite(invite.invite_id);
                  // Reached only when the service has taken the acceptance, since a refusal throws
                  // at the line before.
                  findGroup(invite.group_id);
                })
              }
            />
          ))}
        </Section>
      )}
      {link && <LinkAsk offline={offline} />}
      {person?.user_id !== undefined && (
        <ProfileDialog
          userId={person.user_id}
          seed={person}
          onClose={() => showPerson(undefined)}
          onChanged={refresh}
        />
      )}
      {card && <GroupCardDialog card={card} onClose={() => showCard(undefined)} />}
    </>
  );
}

/**
 * Checks the outer shape and then passes each field through its own reader, so nothing else from
 * the answer gets into the card.
 */
function readCard(answer: unknown): GroupCard {
  if (!isRecord(answer)) throw new Error('Nothing is known of this group');
  const { name, members, cap, online, goalDaily } = answer;
  return {
    name: text(name),
    members: count(members),
    cap: count(cap),
    online: count(online),
    goalDaily: count(goalDaily),
  };
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="wishes" aria-label={title}>
    <h2>{title}</h2>
    <ul>{children}</ul>
  </section>
);

/** There is one of each in every row: it says whom it is about. */
const aboutOne = (text: string, whom: string, disabled: boolean) => ({
  size: 'sm' as const,
  disabled,
  'aria-label': `${text}: ${whom}`,
  children: text,
});

interface AskProps {
  disabled: boolean;
  /** Shows more of who asks. */
  onLook: () => void;
  /**
   * True accepts. False removes the friendship that was asked for, or declines the invite to a
   * group.
   */
  onAnswer: (yes: boolean) => void;
}

function FriendAsk({ request, disabled, onLook, onAnswer }: AskProps & { request: FriendRequest }) {
  const t = useT();
  const mask = useMask();
  const { name, pet } = request;
  // The label for screen readers is a plain string and cannot hold a Private element, so the name
  // is masked here.
  const button = (text: string) => aboutOne(text, mask(name), disabled);
  return (
    <li className="wish">
      <span aria-hidden>
        <PetAvatar pet={othersPetLook(pet)} name={name} size={40} />
      </span>
      <div>
        <Private value={name} className="wish-name cut" />
        <small>{t('notif.wantsFriend')}</small>
      </div>
      <footer>
        {request.user_id !== undefined && <Button look="bare" {...button(t('friends.viewProfile'))} onClick={onLook} />}
        <Button {...button(t('notif.reject'))} onClick={() => onAnswer(false)} />
        <Button look="main" {...button(t('notif.accept'))} onClick={() => onAnswer(true)} />
      </footer>
    </li>
  );
}

/** "Readers (Public)". */
function Named({ name, isPublic }: { name: string; isPublic: boolean }) {
  const t = useT();
  return (
    <>
      <b>{name}</b>{' '}
      <span className={isPublic ? 'text-success' : 'text-warning'}>
        ({t(isPublic ? 'groups.visibility.public' : 'groups.visibility.private')})
      </span>
    </>
  );
}

function GroupAsk({ invite, disabled, onAnswer, onLook }: AskProps & { invite: GroupInvite }) {
  const t = useT();
  const { inviter_name, group_name, was_public } = invite;
  const button = (text: string) => aboutOne(text, group_name, disabled);
  return (
    <li className="wish">
      <Sign />
      <p>
        {phrase(t, 'groups.invites.from', {
          who: <Private value={inviter_name} className="wish-name" />,
          group: <Named name={group_name} isPublic={was_public} />,
        })}
      </p>
      <footer>
        {was_public && <Button look="bare" {...button(t('groups.invite.view'))} onClick={onLook} />}
        <Button {...button(t('groups.invites.decline'))} onClick={() => onAnswer(false)} />
        <Button look="main" {...button(t('groups.invites.accept'))} onClick={() => onAnswer(true)} />
      </footer>
    </li>
  );
}

/** The group behind the link that the user has opened. */
function LinkAsk({ offline }: { offline: boolean }) {
  const t = useT();
  const toast = useToast();
  // Taken from the store and not from the parent, which only decides whether this part is shown.
  const link = useTovrin((state) => state.linkInvite);
  // Separate from the busy state of the lists: joining by link does not turn off the rows above.
  const { busy, run } = useBusy();
  // Stands after all the hooks, because React needs the same hooks in the same order in each
  // render, also in the one after the link is dropped.
  if (!link) return null;
  const { code, state, group } = link;
  const { dismissLinkInvite, resolveLinkInvite, followGroups, bumpPulse, goToPage } = useTovrin.getState();
  const join = () =>
    run(
      () => window.api.groups.join(code),
      () => {
        // The group comes from the link as it was when drawn, so dropping the link in the next
        // step does not take it away.
        if (group) findGroup(group.id);
        dismissLinkInvite();
        followGroups();
        bumpPulse('roomsPulse');
      },
      (error) => {
        toast(apiErrorText(t, error), 'warning');
        // A refusal can mean that things have changed since the link was looked up. The new look
        // can turn "pending" into "full", and then the text changes and the button to accept goes.
        void resolveLinkInvite(true);
      },
    );
  const open = (id: Id) => {
    // Asks for the page of the group at its members, and only then drops the link, which takes
    // this part off the screen.
    goToPage('social', { group: id, at: 'members' });
    dismissLinkInvite();
  };
  // Only a pending link can be accepted. The other button drops the link in every state and merely
  // changes its text, from declining to dismissing.
  const waits = state === 'pending';
  return (
    <Section title={t('groups.inviteLink')}>
      <li className="wish">
        <Sign />
        <p>
          {group && waits
            ? phrase(t, 'groups.linkInvite.invitedTo', { group: <Named {...group} /> })
            : group && state === 'member'
              ? phrase(t, 'groups.linkInvite.alreadyMember', { group: <b>{group.name}</b> })
              : state === 'full'
                ? t('groups.linkInvite.full', { group: group?.name ?? '' })
                : t(state === 'limit' ? 'groups.linkInvite.limit' : 'groups.linkInvite.invalid')}
        </p>
        <footer>
          <Button size="sm" disabled={busy} onClick={dismissLinkInvite}>
            {t(waits ? 'groups.invites.decline' : 'common.dismiss')}
          </Button>
          {waits && (
            <Button size="sm" look="main" busy={busy} disabled={offline} onClick={join}>
              {t('groups.invites.accept')}
            </Button>
          )}
          {state === 'member' && group && (
            <Button size="sm" look="main" disabled={busy} onClick={() => open(group.id)}>
              {t('groups.linkInvite.open')}
            </Button>
          )}
        </footer>
      </li>
    </Section>
  );
}

/**
 * Stands where a friend's request has the pet, for invites and the link alike.
 */
const Sign = () => (
  <span className="notice-sign">
    <Icon name="groups" size={18} />
  </span>
);
