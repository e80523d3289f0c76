/*
 * Shows the skies that a signed-in user fills with friends or with study groups, and an invitation
 * to log in or sign up to a guest. Both tabs draw on the one shared reading of the coop state,
 * next to a reading of friends or of groups, and hand a pulse from the store to each so that news
 * reaches them. What the user does in the friends tab goes through one runner, which reads
 * everything again afterwards and keeps a refusal to be shown below the cards. The groups tab
 * changes nothing itself: it lists today's skies and leads on to the social panel.
 */
import { type ReactNode, useCallback, useState } from 'react';
import { useTovrin } from '../../../store/index';
import { coop } from '../../../store/others/coop';
import { refusalText } from '../../../store/others/coopRefusal';
import type { CoopChallenge } from '../../../store/others/coopState';
import { tWindow, useCoopWindowHours } from '../../../store/others/coopWindow';
import { friends } from '../../../store/others/friends';
import { groups } from '../../../store/others/groups';
import { useFresh, useOffline, useUserKey } from '../../../store/reading';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import type { IconName } from '../../kit/icons';
import { NotRead } from '../../kit/NotRead';
import { PrivateLine } from '../../kit/Private';
import { useBusy } from '../../kit/useBusy';
import { useWays } from '../../panel/ways';
import { FriendFace } from '../../social/friends/FriendFace';
import { SkyCard } from '../art/frames';
import { DuoFriendCards } from './DuoFriendCards';
import { DuoSkyCard } from './DuoSkyCard';
import { duoPicture, recentDuo } from './duo';
import { GroupsToday } from './GroupsToday';
import { LinkOn, Mate, OwnPet, Pitch } from './Mates';
import { groupsToday, liveGroupCards, RECENT, recentDayOf } from './ofGroups';

/** The skies that the user fills with others: a tab for friends, one for study groups. */

interface SharedSkiesProps {
  /** Opens the page of one sky. */
  onOpenSky: (id: number) => void;
}

export function DuoSkies(props: SharedSkiesProps) {
  // An account that is missing or not yet known counts as a guest here.
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const user = useUserKey();
  const t = useT();
  if (!signedIn) return <SkiesGuestCard icon="coop_sky" pitch={t('coop.duo.guestPitch')} pets={<OwnPet />} />;
  // The key mounts the tab anew for another user, so a refusal or a running action of the former
  // one is not carried over.
  return <WithFriends key={user} {...props} />;
}

function WithFriends({ onOpenSky }: SharedSkiesProps) {
  const t = useT();
  const hours = useCoopWindowHours();
  const offline = useOffline();
  const news = useTovrin((state) => state.socialPulse);
  useFresh(coop, news);
  useFresh(friends, news);
  const { value: state, readAt, failed } = coop.use();
  const { value: list, failed: friendsFailed } = friends.use();
  const known = list?.friends;
  // Friends are read along with the skies, since the requests shown below depend on both. The
  // empty dependency list keeps this one function for the whole life of the tab.
  const refresh = useCallback(() => Promise.all([coop.refresh(), friends.refresh()]), []);
  const { busy, run: start } = useBusy();
  /** Everything is read again, also after a refusal. */
  const run = (operation: () => Promise<unknown>, refused: (error: unknown) => void) =>
    start(() => operation().finally(refresh), undefined, refused);
  // Holds what the last failed action threw; undefined means that there is nothing to tell.
  const [refused, setRefused] = useState<unknown>();
  const toSocial = useWays().wayTo('social');

  // Clears the former refusal first, so that an old message does not stand beside a new attempt.
  // The promise can be dropped because a failure arrives through setRefused.
  const act = (operation: () => Promise<unknown>) => {
    setRefused(undefined);
    void run(operation, setRefused);
  };
  /** Of friends the cards below tell what waits. */
  const isStranger = (id: unknown) => (known ? !known.some(({ user_id }) => user_id === id) : friendsFailed);
  const isDuo = ({ category }: { category: string }) => category === 'duo';
  // While the friends are still being read nobody counts as a stranger, so a friend's request does
  // not flash up here first. If that reading failed and no list is held, everybody does, and
  // requests can still be answered. With friend 7 known and requests from 7 and 9, only that of 9
  // is listed.
  const incoming = state?.incoming.filter((each) => isDuo(each) && isStranger(each.requesterId)) ?? [];
  const outgoing = state?.outgoing.filter((each) => isDuo(each) && isStranger(each.partnerId)) ?? [];
  const skies = state?.challenges.filter(isDuo) ?? [];
  // The live sky decides whether the pitch is shown, and gives the partner's name for the text of
  // a refusal.
  const { live } = duoPicture(state);
  const recent = state && recentDuo(state);
  // One flag for all small buttons: while any action runs, or without a connection, none of them
  // can start another. The const assertion keeps 'sm' a literal type instead of a plain string.
  const small = { size: 'sm', disabled: busy || offline } as const;
  return (
    <div className="with-others">
      {(incoming.length > 0 || outgoing.length > 0) && (
        <ul className="mates-asked">
          {incoming.map(({ id }) => (
            <Mate
              key={id}
              className="is-asking"
              end={
                <>
                  <Button look="bare" {...small} onClick={() => act(() => window.api.coop.decline(id))}>
                    {t('coop.decline')}
                  </Button>
                  <Button look="main" {...small} onClick={() => act(() => window.api.coop.accept(id))}>
                    {t('coop.accept')}
                  </Button>
                </>
              }
            >
              {t('coop.invited')}
            </Mate>
          ))}
          {outgoing.map(({ id }) => (
            <Mate
              key={id}
              end={
                <Button {...small} onClick={() => act(() => window.api.coop.withdraw(id))}>
                  {t('coop.withdraw')}
                </Button>
              }
            >
              {t('coop.waitingOnThem')}
            </Mate>
          ))}
        </ul>
      )}
      {skies.map((sky) => (
        <DuoSkyCard
          key={sky.id}
          sky={sky}
          friend={known?.find(({ user_id }) => user_id === sky.partnerId)}
          busy={busy || offline}
          onOpen={() => onOpenSky(sky.id)}
          onLeave={() => act(() => window.api.coop.abandon(sky.id))}
          onRejoin={() => act(() => window.api.coop.rejoin(sky.id))}
        />
      ))}
      {recent && (
        <SkyCard
          className="night-low"
          title={t(recent.titleKey)}
          subtitle={t('coop.duoTitle')}
          chevron
          ariaLabel={t(recent.titleKey)}
          onClick={() => onOpenSky(recent.sky.id)}
        />
      )}
      {state && !live && <Pitch icon="coop_sky" text={tWindow(t, 'coop.duo.pitch', hours)} pets={<OwnPet />} />}
      <DuoFriendCards
        state={state}
        readAt={readAt}
        friends={known}
        offline={offline}
        busy={busy}
        run={run}
        onOpenSky={onOpenSky}
        onOpenFriends={() => toSocial('friends')}
        onChanged={refresh}
        loading={!failed}
      />
      {refused !== undefined && (
        <p className="mates-note" role="alert">
          <PrivateLine render={(p) => refusalText(t, refused, { partner: p(live?.partnerName) }, hours)} />
        </p>
      )}
    </div>
  );
}

export function GroupSkies() {
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const user = useUserKey();
  const t = useT();
  // Returns only after the hooks above, whose order must be the same for guests and users.
  if (!signedIn) return <SkiesGuestCard icon="groups" pitch={t('coop.groupGuestPitch')} pets={<OwnPet />} />;
  return <InGroups key={user} />;
}

function InGroups() {
  const t = useT();
  const hours = useCoopWindowHours();
  const offline = useOffline();
  // Joins both pulses into one text that changes when either does. The space keeps pairs apart: 1
  // and 12 give "1 12", while 11 and 2 give "11 2".
  const news = useTovrin((state) => `${state.socialPulse} ${state.roomsPulse}`);
  useFresh(coop, news);
  useFresh(groups, news);
  const { value: state, readAt, failed } = coop.use();
  const { value: known, failed: groupsFailed } = groups.use();
  const toSocial = useWays().wayTo('social');
  // Spread into the link as its label and handler; the list of groups borrows the handler alone.
  const toGroups = { label: t('coop.openStudyGroups'), onClick: () => toSocial('groups') };
  // Without the coop state there is nothing to list: a failed reading offers a retry and the way
  // to the groups, one still under way shows nothing.
  if (!state) {
    return failed ? (
      <div className="with-others">
        <NotRead onRetry={() => Promise.all([coop.refresh(), groups.refresh()])} />
        <LinkOn {...toGroups} />
      </div>
    ) : null;
  }
  // Waits for the groups too, or the note about having none could appear for a moment to someone
  // who has some. If their reading failed, the tab goes on with the running skies alone.
  if (!known && !groupsFailed) return null;

  const running = liveGroupCards(state, known);
  // With groups at hand each of them can be placed in today's list. Otherwise the running cards
  // are wrapped in the same shape, with kind 'running', so that GroupsToday takes either list.
  const list = known?.length
    ? groupsToday(state, known, RECENT, recentDayOf(readAt, hours))
    : running.map((card) => ({ kind: 'running', card }) as const);
  // An empty list of groups and an unread one get different notes: only the first proves that the
  // user has no group. The link to the groups shows in both cases.
  return (
    <div className="with-others">
      <Pitch icon="groups" text={t('coop.groups.pitch')} pets={<Helpers skies={state.challenges} />} />
      {running.length === 0 && !known?.length && (
        <p className="mates-note">{t(known ? 'coop.groupNoGroups' : 'coop.groupEmptyBody')}</p>
      )}
      {list.length > 0 && (
        <GroupsToday
          list={list}
          offline={offline}
          openGroup={(group) => (group !== undefined ? () => toSocial({ group, at: 'sky' }) : undefined)}
          onOpenGroups={toGroups.onClick}
        />
      )}
      {!known?.length && <LinkOn {...toGroups} />}
    </div>
  );
}

/** The user's pet, among those who have helped lately. */
function Helpers({ skies }: { skies: readonly CoopChallenge[] }) {
  // Leaves out the user, whose pet is drawn anyway, and helpers without a pet. A sky that names no
  // helpers adds nothing.
  const others = skies.flatMap(({ helpers = [] }) => helpers).filter(({ self, pet }) => !self && pet);
  // Takes the first two that remain, one for each side of the user's pet; a side without a helper
  // stays empty. Of Ann with a pet, Ben without and Cem with one, Ann and Cem are shown.
  const [one, other] = others.map(({ name = '', pet }) => <FriendFace key={name} name={name} pet={pet} size={36} />);
  return (
    <>
      {one}
      <OwnPet />
      {other}
    </>
  );
}

interface SkiesGuestCardProps {
  icon: IconName;
  pitch: string;
  pets: ReactNode;
}

/** Tells a guest of skies with others, and of the way to have some. */
function SkiesGuestCard({ icon, pitch, pets }: SkiesGuestCardProps) {
  const t = useT();
  // Both buttons open the account tab of the settings; the main one goes on to its sign-up part.
  const toSettings = useWays().wayTo('settings');
  return (
    <div className="with-others">
      <Pitch icon={icon} text={pitch} pets={pets}>
        <footer>
          <Button onClick={() => toSettings({ tab: 'account' })}>{t('social.landing.login')}</Button>
          <Button look="main" onClick={() => toSettings({ tab: 'account', at: 'signup' })}>
            {t('social.landing.cta')}
          </Button>
        </footer>
      </Pitch>
    </div>
  );
}
