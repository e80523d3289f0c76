/*
 * Shows one shared sky: a heading, its drawing, and a caption with the words given to it. The page
 * opens with whatever hint the caller has, while useSharedSky asks the service for the sky by its
 * id. Each answer is held there and passed up through onLoaded, so the heading moves from the hint
 * to the facts that were read. A follower gets the sky's state and the social pulse, and can read
 * the sky again. Words saved in SkyWords are merged into the held sky and travel up the same way.
 */
import { type ReactNode, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTovrin } from '../../../store/index';
import { coop } from '../../../store/others/coop';
import { refusalText } from '../../../store/others/coopRefusal';
import type { CoopState } from '../../../store/others/coopState';
import { useCoopWindowHours } from '../../../store/others/coopWindow';
import { friends } from '../../../store/others/friends';
import { readSharedSky, type SharedSky } from '../../../store/others/sharedSky';
import { scopeCurrent } from '../../../sync/scope';
import { useT } from '../../../useT';
import { FullPage } from '../../kit/ModalShell';
import { Skeleton } from '../../kit/Skeleton';
import { FriendFace } from '../../social/friends/FriendFace';
import { ArtSky } from '../art/frames';
import { ArtCaption, ArtTitleRow, ContributorsBox } from '../art/heading';
import { Planet } from '../art/Planet';
import { noteSkyPin, settledWallTicket } from '../gallery/wall';
import { captionLabel, sharedTitle, skyDate } from '../words';
import { duoStopped, STOPPED_TEXT, type StoppedBy } from './duo';
import { createSkyFollower } from './follow';
import { OwnPet } from './Mates';
import { SharedArt } from './SharedArt';
import { SkyWords } from './SkyWords';
import { useSharedPin } from './useSharedPin';

/** One sky that several fill, or have filled: how far it is, and what they call it. */

/** The facts of a sky that are known before it was read. */
type SkyHint = Partial<Omit<SharedSky, 'id'>>;

/**
 * An undefined state counts as not ended, which is what a heading without facts needs.
 */
const hasEnded = (state: SharedSky['state']) => state === 'discovered' || state === 'failed';

interface SharedSkyDetailProps {
  challengeId: number;
  onClose: () => void;
  /** Where it leads back to. */
  backTitle?: string;
  hint?: SkyHint;
  stopped?: StoppedBy;
  /** Those who fill it: they stand under it while it runs. */
  pets?: ReactNode;
  /** Gets the sky each time that it was read or changed. */
  onLoaded?: (sky: SharedSky) => void;
}

/** The page of one shared sky. */
export function SharedSkyDetail(props: SharedSkyDetailProps) {
  // Keeps its own copy of the sky for the heading, since the reading itself lives in the body.
  const { challengeId, onClose, backTitle, hint, stopped, pets, onLoaded } = props;
  const t = useT();
  const [sky, setSky] = useState<SharedSky>();
  const take = useCallback(
    (loaded: SharedSky) => {
      // The heading's copy is set before the caller is told, and the caller may have passed no
      // listener.
      setSky(loaded);
      onLoaded?.(loaded);
    },
    [onLoaded],
  );
  return (
    <FullPage onBack={onClose} backLabel={backTitle ?? t('groups.tab.sky')}>
      <SharedSkyHeading as="h1" challengeId={challengeId} detail={sky} hint={hint} />
      <div className="night-wide">
        <SharedSkyBody challengeId={challengeId} when={hint?.finishedAt} {...{ stopped, pets }} onLoaded={take} />
      </div>
    </FullPage>
  );
}

/** The facts that the state of the user's skies tells of one that is about to open. */
function duoHint(state: CoopState | undefined, id: number): SkyHint | undefined {
  // Looks among the running skies first, then among the recent ones; undefined if neither has the
  // id. A running one calls its times startsAt and endsAt, so they are renamed to fit the hint,
  // which makes finishedAt the planned end of a sky that still runs.
  const running = state?.challenges.find((sky) => sky.id === id);
  if (!running) return state?.recent.find((sky) => sky.id === id);
  const { startsAt: startedAt, endsAt: finishedAt, ...hint } = running;
  return { ...hint, startedAt, finishedAt };
}

/** The same for a sky of which the user's own state tells. */
export function RunningSkyDetail({ challengeId, onClose }: Pick<SharedSkyDetailProps, 'challengeId' | 'onClose'>) {
  const { value: state } = coop.use();
  const sky = state?.challenges.find(({ id }) => id === challengeId);
  // The partner's face is added only if they are in the list of friends; until that is read, the
  // user's own pet stands alone.
  const friend = friends.use(({ value }) => value)?.friends.find(({ user_id }) => user_id === sky?.partnerId);
  return (
    <SharedSkyDetail
      {...{ challengeId, onClose }}
      hint={duoHint(state, challengeId)}
      stopped={duoStopped(sky)}
      pets={
        <>
          <OwnPet />
          {friend && <FriendFace name={friend.name} pet={friend.pet} size={36} />}
        </>
      }
    />
  );
}

interface SharedSkyHeadingProps {
  challengeId: number;
  detail?: SharedSky;
  hint?: SkyHint;
  as?: 'h1' | 'h2';
  leading?: ReactNode;
  trailing?: ReactNode;
  /** As the group is called now. */
  groupName?: string;
}

/**
 * Works from the hint alone, from the loaded sky alone or from both, and passes what it does not
 * use itself, such as the heading level and the side slots, on to the title row.
 */
export function SharedSkyHeading({ challengeId, detail, hint, groupName, ...row }: SharedSkyHeadingProps) {
  const lang = useTovrin((state) => state.lang);
  const zone = useTovrin((state) => state.tz);
  // The page may still hold the former sky when challengeId changes: a detail with id 4 is ignored
  // under challenge 5.
  const loaded = detail?.id === challengeId ? detail : undefined;
  // Loaded facts win over the hint, but only where they have a value: a loaded partnerName of
  // undefined leaves the hinted name standing. For startedAt it is the other way round, and the
  // hint goes first.
  const facts: SkyHint = { ...hint, ...withoutGaps(loaded), startedAt: hint?.startedAt ?? loaded?.startedAt };
  const { category, state, startedAt, finishedAt, partnerName, partnerStranger } = facts;
  // A running sky is dated by its start, an ended one by its end. Without a known start the end
  // has to serve, whatever the state.
  const date = hasEnded(state) || !startedAt ? finishedAt : startedAt;
  const pin = useSharedPin(challengeId, facts);
  // The name passed in beats the one in the facts, but a blank one, such as "  ", is trimmed to
  // nothing and falls back to it.
  const name = category === 'duo' ? partnerName : groupName?.trim() || facts.groupName;
  return (
    <ArtTitleRow
      {...row}
      title={sharedTitle(facts) ?? skyDate(date, lang, zone)}
      badge={category && { kind: category, name: name ?? undefined, stranger: partnerStranger }}
      pin={pin}
    />
  );
}

/**
 * Drops undefined values only, as spreading them would wipe out the hint. Null, 0, false and empty
 * text are kept; a missing record gives an empty object.
 */
const withoutGaps = <T extends object>(record: T | undefined): Partial<T> =>
  Object.fromEntries(Object.entries(record ?? {}).filter(([, value]) => value !== undefined)) as Partial<T>;

interface SharedSkyBodyProps {
  challengeId: number;
  onLoaded?: (sky: SharedSky) => void;
  /** When it ended, where the sky itself does not say. */
  when?: string;
  stopped?: StoppedBy;
  pets?: ReactNode;
}

/** Its drawing, and what there is to say of it. One that runs is kept fresh. */
export function SharedSkyBody({ challengeId, onLoaded, when, stopped, pets }: SharedSkyBodyProps) {
  const t = useT();
  const hours = useCoopWindowHours();
  const { sky, failure, setFailure, change } = useSharedSky(challengeId, onLoaded);
  // Set once the service has refused a name with status 403; it closes the editor even if canName
  // still says true.
  const [denied, setDenied] = useState(false);
  // Built once for two places: it stands in for a sky that could not be read, and below one that
  // is shown.
  const refusal = failure !== undefined && (
    <p className="mt-4 text-muted" role="alert">
      {refusalText(t, failure, {}, hours)}
    </p>
  );
  if (!sky) {
    return (
      refusal || (
        <div role="status" aria-busy aria-label={t('common.loading')}>
          <Skeleton className="aspect-square" rounded={16} />
          <Skeleton className="mt-3 h-4 w-40" />
        </div>
      )
    );
  }
  // Decides most of what follows: pets and the count of stars belong to a running sky, the date
  // and the words to an ended one. The words are keyed by the sky's id, so a draft cannot slip
  // over to another sky.
  const ended = hasEnded(sky.state);
  return (
    <>
      <ArtSky className="aspect-square">
        <SharedArt sky={sky} />
        {pets && !ended && <Planet size={40}>{pets}</Planet>}
      </ArtSky>
      {ended ? <Ended sky={sky} when={when} /> : <LiveSkyCaption sky={sky} stopped={stopped} />}
      {ended && sky.redacted && <p className="mt-4 text-muted">{t('coop.detail.redacted')}</p>}
      {ended && !sky.redacted && (
        <SkyWords
          key={sky.id}
          sky={sky}
          editable={sky.canName === true && !denied}
          onSaved={change}
          onDenied={(error) => {
            setDenied(true);
            setFailure(error);
          }}
        />
      )}
      {refusal}
    </>
  );
}

function LiveSkyCaption({ sky, stopped }: { sky: SharedSky; stopped?: StoppedBy }) {
  const t = useT();
  return (
    <div className="night-so-far" role="status">
      <p className="num">{t('coop.starsSoFar', { count: sky.dotCount ?? 0 })}</p>
      {sky.category === 'duo' && stopped && <p className="muted">{t(STOPPED_TEXT[stopped])}</p>}
    </div>
  );
}

function Ended({ sky, when }: { sky: SharedSky; when?: string }) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const zone = useTovrin((state) => state.tz);
  // A sky without a signature gets no box of contributors. Hidden ones alone are enough for it: no
  // names and a hidden count of 2 still show it.
  const { names = [], hidden = 0 } = sky.signature ?? {};
  return (
    <>
      <ArtCaption label={captionLabel(t, sky)} date={skyDate(sky.finishedAt ?? when, lang, zone)} />
      {sky.category === 'group' && (names.length > 0 || hidden > 0) && (
        <ContributorsBox names={names} hidden={hidden} />
      )}
    </>
  );
}

/** The sky as the service has it: read once, and again while it runs. */
function useSharedSky(id: number, onLoaded?: (sky: SharedSky) => void) {
  // The id is held with the answer, so that an answer can be told from that of another sky.
  const [held, setHeld] = useState<{ id: number; sky?: SharedSky; failure?: unknown }>({ id });
  // In the first render after a change from id 4 to 5 the state still holds 4; it reads as empty
  // at once, without waiting for the effect.
  const { sky, failure }: Partial<typeof held> = held.id === id ? held : {};
  const pulse = useTovrin((state) => state.socialPulse);
  const follower = useRef<ReturnType<typeof createSkyFollower>>(undefined);

  useEffect(() => {
    let gone = false;
    const read = async () => {
      // The ticket is taken before the request, so its scope is that of the moment of asking.
      const ticket = await settledWallTicket();
      const answer = readSharedSky(await window.api.coop.show(id));
      // Drops an answer that comes after the page closed, after the id changed or once the scope
      // is no longer current. This has to come before the writes below.
      if (gone || !scopeCurrent(ticket.scope)) return;
      // An unreadable answer, or one about another sky, becomes a failure instead of being drawn.
      if (answer?.id !== id) throw new Error('No sky');
      noteSkyPin(ticket, id, answer.showOnProfile);
      // Replaces the whole record, which also removes an earlier failure.
      setHeld({ id, sky: answer });
    };
    read().catch((failure: unknown) => !gone && setHeld({ id, failure }));
    // Made anew for each id and stopped with it; the ref lets the effect below reach it. Only the
    // first reading puts its failure into the state here.
    const own = createSkyFollower({ reread: read });
    follower.current = own;
    return () => {
      gone = true;
      own.stop();
    };
  }, [id]);
  // The effect below must stay after the one above: effects run in the order written, so with a
  // new id the new follower is already in place when it is updated.
  const state = sky?.state;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another sky has another follower.
  useEffect(() => follower.current?.update(state, pulse), [id, state, pulse]);
  // Calls the newest onLoaded without being a dependency, so a caller that passes a new function
  // on every render is not told the same sky again.
  const tell = useEffectEvent((sky: SharedSky) => onLoaded?.(sky));
  useEffect(() => {
    if (sky) tell(sky);
  }, [sky]);

  return {
    sky,
    failure,
    // Keeps the sky, so a refused change appears below the drawing instead of replacing it.
    setFailure: (failure: unknown) => setHeld((before) => ({ ...before, failure })),
    // Both words are overwritten even if undefined: saving with artName undefined removes the name
    // from the held sky. While no sky is held there is nothing to merge into.
    change(words: Pick<SharedSky, 'artName' | 'note'>) {
      setHeld(({ sky, ...before }) => ({ ...before, failure: undefined, sky: sky && { ...sky, ...words } }));
    },
  };
}
