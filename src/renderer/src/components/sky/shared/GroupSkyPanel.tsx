/*
 * Draws the sky of one group and runs the acts that change it. The coop store's answer is turned
 * into a single view (none, watching, left or live), and that view picks the parts that are drawn;
 * the group's history adds the card for when nothing runs and the first list for the museum. Acts
 * pass through one helper that sends the request and sorts out a refusal, and the panel then shows
 * what the stores read again, not what the request answered. The picture of a running sky is
 * fetched apart from the counts beside it, so it can lag behind them for a moment.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { sentences } from '../../../../../shared/joined';
import type { Id } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import { coop } from '../../../store/others/coop';
import { refusalKey, refusalText } from '../../../store/others/coopRefusal';
import { type CoopChallenge, type CoopState, groupSkyView } from '../../../store/others/coopState';
import { tWindow, useCoopWindowHours } from '../../../store/others/coopWindow';
import { readSharedSky, type SharedSky } from '../../../store/others/sharedSky';
import { useFresh, useUserKey } from '../../../store/reading';
import { scopeCurrent, settledTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { InfoButton } from '../../kit/InfoButton';
import { useMask } from '../../kit/mask';
import { NotRead } from '../../kit/NotRead';
import { Question } from '../../kit/Question';
import { Skeleton } from '../../kit/Skeleton';
import { Tip } from '../../kit/Tip';
import { useToast } from '../../kit/toasts';
import { useBusy } from '../../kit/useBusy';
import { useLong } from '../../kit/useLong';
import { useTickingNow } from '../../kit/useTickingNow';
import { FriendFace } from '../../social/friends/FriendFace';
import { ArtSky } from '../art/frames';
import { Planet } from '../art/Planet';
import { makersText } from '../words';
import { mayRejoin } from './duo';
import { historyOf, museumOf } from './history';
import { groupSkyLanded, mayHaveLanded, settleCreate } from './landed';
import { OwnPet } from './Mates';
import { Museum } from './Museum';
import { type GroupEmptyCard, type GroupOpening, groupEmptyCard } from './opening';
import { SharedArt } from './SharedArt';
import { countdownText, untilLabel } from './times';

interface GroupSkyPanelProps {
  group: { id: Id; name: string; isOwner: boolean };
  /** Leads to where members focus together. */
  onOpenSessions: () => void;
}

/** The sky of a group: how full it is, who has helped, and what can be done with it. */
export function GroupSkyPanel(props: GroupSkyPanelProps) {
  const user = useUserKey();
  // The key makes a new panel for another user or another group. Without it an open question, a
  // refusal or a running act would carry over from one group to the next.
  return <Panel key={`${user} ${props.group.id}`} {...props} />;
}

/**
 * Which dialog is open. One value holds it, so two cannot be open together; undefined means none.
 */
type Asking = 'start' | 'callOff' | 'museum';

function Panel({ group, onOpenSessions }: GroupSkyPanelProps) {
  const t = useT();
  const hours = useCoopWindowHours();
  // A change in this value is a sign of news: it is handed to useFresh for the coop store and is a
  // dependency of the effect that refreshes the history.
  const news = useTovrin((state) => state.socialPulse);
  // The effect below depends on this object, so it must stay the same one between renders of the
  // same group; a new one each time would refresh the history at each render.
  const history = historyOf(group.id);
  useFresh(coop, news);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with news there may be another past.
  useEffect(() => void history.refresh(), [history, news]);
  const { value: state, failed } = coop.use();
  const { value: past, failed: pastFailed } = history.use();
  const museum = museumOf(group.id);
  // Until the museum has a list of its own, the skies that came with the history stand in for it.
  // The default applies to undefined alone, so an empty museum list is kept as it is.
  const { value: skies = past?.skies } = museum.use();
  const [asking, ask] = useState<Asking>();
  // Reads both stores side by side. It serves after an act, for the retry when reading failed, and
  // when a wait on the empty card runs out.
  const reload = () => Promise.all([coop.refresh(), history.refresh()]);
  const { busy, refused, act } = useActs(reload);

  const view = groupSkyView(state?.challenges, group.id, state?.watching);
  // Somebody who left still gets the picture and the tally, so both kinds count as running here.
  // What differs between them, such as the button to help or to rejoin, is tested on view.kind
  // further down.
  const running = view.kind === 'live' || view.kind === 'left' ? view.challenge : undefined;
  // A watched sky has its end on view.sky, the other two on their challenge. With no sky it is
  // undefined, and the texts that name the time are left out.
  const endsAt = view.kind === 'watching' ? view.sky.endsAt : running?.endsAt;
  // The coop state is enough when there is a sky to show. When there is none, the history is
  // needed too, since the empty card is built from its opening: a live sky appears while the
  // history is still being read, but kind 'none' waits for it.
  const known = state && (view.kind !== 'none' || past);
  const close = () => ask(undefined);
  // The one act that passes a landed test. If the request fails in a way that leaves its outcome
  // open, the helper looks whether the group's sky is there after all before it reports an error.
  const open = () => act('open', () => window.api.coop.requestGroup(group.id), groupSkyLanded(group.id));
  return (
    <section className="group-sky">
      <header>
        <h2>{t('coop.groupTitle')}</h2>
        <InfoButton
          label={t('coop.group.explainLabel')}
          title={t('coop.group.explainTitle')}
          paragraphs={[
            t('coop.group.explainWhat'),
            t('coop.group.fillRule'),
            tWindow(t, 'coop.group.explainEnds', hours),
          ]}
        />
        <div>
          {view.kind === 'live' && (
            <Button
              look="bare"
              size="sm"
              disabled={busy !== undefined}
              onClick={() => act('leave', () => window.api.coop.abandon(view.challenge.id))}
            >
              {t('coop.leave')}
            </Button>
          )}
          {view.kind !== 'none' && group.isOwner && (
            <Button look="bare" size="sm" disabled={busy !== undefined} onClick={() => ask('callOff')}>
              {t('coop.group.callOff')}
            </Button>
          )}
          {past && (
            <Button
              look="bare"
              size="sm"
              onClick={() => {
                // Not waited for: the dialog opens at once with the skies already known, and the
                // fresh list replaces them when it comes.
                void museum.refresh();
                ask('museum');
              }}
            >
              <Icon name="gallery" size={14} />
              {t('coop.group.museum')}
            </Button>
          )}
        </div>
      </header>

      {!known && (failed || (state && pastFailed) ? <NotRead onRetry={reload} /> : <Coming />)}
      {known && view.kind === 'none' && (
        <Empty
          opening={past?.opening}
          isOwner={group.isOwner}
          busy={busy !== undefined}
          opens={busy === 'open'}
          onOpen={() => ask('start')}
          onOver={reload}
        />
      )}
      {view.kind === 'watching' && (
        <>
          <Said title={t('coop.group.joinedAfter')} />
          <Tally endsAt={endsAt}>{t('coop.starsSoFar', { count: view.sky.dotCount ?? 0 })}</Tally>
        </>
      )}
      {running && (
        <>
          <RunningSky sky={running} />
          <Tally endsAt={endsAt}>
            {t('coop.group.starsMinutes', {
              count: running.dotCount ?? 0,
              min: Math.floor((running.personSeconds ?? 0) / 60),
            })}
          </Tally>
        </>
      )}
      {view.kind === 'left' && (
        <div className="group-sky-left">
          <p>
            {sentences(
              t.lang,
              t('coop.youLeft'),
              t(mayRejoin(view.challenge) ? 'coop.youLeftCanRejoin' : 'coop.youLeftStillWatching'),
            )}
          </p>
          {mayRejoin(view.challenge) && (
            <Button
              look="main"
              busy={busy === 'rejoin'}
              disabled={busy !== undefined}
              onClick={() => act('rejoin', () => window.api.coop.rejoin(view.challenge.id))}
            >
              {t('coop.rejoin')}
            </Button>
          )}
        </div>
      )}
      {view.kind === 'live' && (
        <>
          <HelpersLine sky={view.challenge} />
          <Button look="main" className="group-sky-help" onClick={onOpenSessions}>
            {t(view.challenge.youHelped ? 'coop.group.keepHelping' : 'coop.group.contribute')}
          </Button>
        </>
      )}
      {refused !== undefined && (
        <p className="mates-note" role="alert">
          {refusalText(t, refused, {}, hours)}
        </p>
      )}

      {asking === 'start' && (
        <Question
          title={t('coop.group.startTitle')}
          yes={t('coop.group.startConfirm')}
          working={t('coop.group.opening')}
          no={t('common.cancel')}
          onYes={open}
          onClose={close}
        >
          {tWindow(t, 'coop.group.startBody', hours)}
          <span className="mt-3 block text-muted">{tWindow(t, 'coop.group.startRule', hours)}</span>
        </Question>
      )}
      {asking === 'callOff' && view.kind !== 'none' && (
        <Question
          danger
          title={t('coop.group.callOffTitle')}
          yes={t('coop.group.callOffConfirm')}
          no={t('common.cancel')}
          onYes={() => act('callOff', () => window.api.coop.cancelGroup(group.id))}
          onClose={close}
        >
          {t('coop.group.callOffBody')}
          {endsAt && (
            <span className="mt-3 block text-muted">
              {t('coop.group.callOffRule', { time: untilLabel(t, endsAt, Date.now()) })}
            </span>
          )}
        </Question>
      )}
      {asking === 'museum' && skies && (
        <Museum skies={skies} groupName={group.name} onLookedAt={museum.refresh} onClose={close} />
      )}
    </section>
  );
}

/**
 * The name of the act tells which button shows itself as working; the others are merely disabled.
 */
type Act = 'open' | 'callOff' | 'leave' | 'rejoin';

/** After each, everything is read again. A refusal that comes when the panel has gone is a toast. */
function useActs(reload: () => Promise<unknown>) {
  const t = useT();
  const hours = useCoopWindowHours();
  const toast = useToast();
  const { busy, error, run, isHere } = useBusy();
  const [latest, setLatest] = useState<Act>();
  /** Answers true when nothing more is to be done, whatever came of it. */
  async function act(
    what: Act,
    request: () => Promise<unknown>,
    landed?: (state: CoopState) => boolean,
  ): Promise<boolean> {
    // The name is set inside the function given to run, so it changes when the request is really
    // started and not when act is called.
    const ask = async () => {
      setLatest(what);
      try {
        await request();
      } catch (error) {
        // Without a landed test, as for leave, rejoin and callOff, this is undefined and the error
        // goes on. With one, the tests run from left to right, so settleCreate is awaited only for
        // an error after which the sky may exist. A sky that is found makes the failed request
        // count as done.
        const arrived = landed && mayHaveLanded(error) && (await settleCreate(coop.read, landed));
        // When the next one can be opened, the card itself says.
        const isWait = /^coop\.refusal\.(cooldown|daily)$/.test(refusalKey(error) ?? '');
        // Swallowing the error makes run see a success. A key of coop.refusal.daily therefore
        // leaves no alert, while another refusal is thrown on and ends up in `refused`.
        if (!arrived && !isWait) throw error;
      }
    };
    // The reload is given twice, as the second argument and as the result of the error handler, so
    // that a refused act is followed by a fresh reading as well. While the panel is there, the
    // refusal is drawn from `refused` instead of a toast.
    await run(ask, reload, (error) => {
      if (!isHere()) toast(refusalText(t, error, {}, hours), 'error');
      return reload();
    });
    return true;
  }
  // `latest` keeps its value after the act is over, so it is passed on only while busy. After a
  // finished 'leave' it still holds 'leave', but callers get undefined and their buttons work
  // again.
  return { busy: busy ? latest : undefined, refused: error, act };
}

/**
 * The status element is there from the start, for screen readers; the grey block inside waits for
 * useLong, so that a quick answer does not make it flash.
 */
function Coming() {
  const t = useT();
  return (
    <div role="status" aria-busy aria-label={t('common.loading')}>
      {useLong() && <Skeleton className="h-32" rounded={16} />}
    </div>
  );
}

/** A night in which the user's pet waits. */
const Said = ({ title, children }: { title: string; children?: ReactNode }) => (
  <ArtSky className="night-card night-pitch">
    <header>
      <div>
        <b>{title}</b>
        {children && <small className="num">{children}</small>}
      </div>
    </header>
    <Planet size={40}>
      <OwnPet />
    </Planet>
  </ArtSky>
);

interface EmptyProps {
  opening?: GroupOpening;
  isOwner: boolean;
  /**
   * Some act is running, whichever it is: it disables the button. `opens` is narrower and changes
   * its text and its busy mark.
   */
  busy: boolean;
  /** The next one is being opened. */
  opens: boolean;
  onOpen: () => void;
  /** A wait has ended. */
  onOver: () => void;
}

/** No sky runs: how the last one ended, and who can open the next, and when. */
function Empty({ opening, isOwner, busy, opens, onOpen, onOver }: EmptyProps) {
  const t = useT();
  const hours = useCoopWindowHours();
  // The time is taken once per render and nothing here ticks. When a wait ends, it is the reload
  // started by Countdown that brings a new card, perhaps with the button.
  const { titleKey, line, canOpen } = groupEmptyCard(opening, isOwner, Date.now());
  // A line is either a countdown, whose text needs the time left, or a plain text. Of the plain
  // ones, the owner's hint is the one that also takes the hours of the window.
  const says = (line: NonNullable<GroupEmptyCard['line']>) => {
    if ('countdownTo' in line) {
      const { key, countdownTo } = line;
      // Keyed by its target, because Countdown remembers that it is over. A new target then starts
      // a new countdown, where the old one would stay over and never report again.
      return <Countdown key={countdownTo} to={countdownTo} onOver={onOver} says={(time) => t(key, { time })} />;
    }
    return line.key === 'coop.group.ownerHint' ? tWindow(t, line.key, hours) : t(line.key);
  };
  return (
    <>
      <Said title={t(titleKey)}>{line && says(line)}</Said>
      {canOpen && (
        <Button look="main" className="group-sky-help" busy={opens} disabled={busy} onClick={onOpen}>
          {t(opens ? 'coop.group.opening' : 'coop.group.start')}
        </Button>
      )}
    </>
  );
}

interface CountdownProps {
  to: number;
  says: (time: string) => string;
  onOver: () => void;
}

function Countdown({ to, says, onOver }: CountdownProps) {
  const t = useT();
  // Once true it stays true, which stops the ticking and lets the end be reported a single time.
  const [over, setOver] = useState(false);
  const now = useTickingNow(!over, 1000);
  // The effect calls the newest onOver without depending on it. The panel passes a new reload
  // function at each render, and as a dependency that would start another reload after each render
  // once the wait is over.
  const tell = useEffectEvent(onOver);
  // Set while rendering, which React allows for a component's own state; the test of `over` keeps
  // it from looping. The end itself counts as over: with `to` at 5000 and `now` at 5000 it is set.
  if (!over && now >= to) setOver(true);
  useEffect(() => {
    if (over) tell();
  }, [over]);
  return says(countdownText(t, to - now));
}

/** How far it is, and how long it runs. */
function Tally({ endsAt, children }: { endsAt?: string; children: ReactNode }) {
  const t = useT();
  // Without an end there is no time to keep current, so the ticking is left off.
  const now = useTickingNow(endsAt !== undefined);
  return (
    <p className="group-sky-tally num">
      {children}
      {endsAt && <span> · {t('coop.group.endsIn', { time: untilLabel(t, endsAt, now) })}</span>}
    </p>
  );
}

/** It is asked for again with each star, and with each reading of the user's skies until it has answered. */
function RunningSky({ sky: { id, dotCount = 0, state } }: { sky: CoopChallenge }) {
  // The stars are the count for which the sky was asked, kept beside it to tell whether the
  // drawing is behind.
  const [drawn, setDrawn] = useState<{ sky: SharedSky; stars: number }>();
  const readAt = coop.use((answer) => answer.readAt);
  const runs = state !== 'discovered' && state !== 'failed';
  // False when there is nothing to fetch, otherwise the time of the last reading, so that a new
  // reading changes the dependency and the effect tries again. Drawn at 7 stars with a dotCount of
  // 8, it is readAt; after a successful read both are 8 and it turns false. A discovered or failed
  // sky is not asked for again.
  const asks = runs && (drawn?.sky.id !== id || drawn.stars !== dotCount) && readAt;
  useEffect(() => {
    // Compared with false itself, because readAt may be undefined and the sky should be fetched
    // then too.
    if (asks === false) return;
    let gone = false;
    const read = async () => {
      // Taken before the request and checked after it, so that an answer which arrives after the
      // scope has changed is dropped.
      const ticket = await settledTicket();
      const sky = readSharedSky(await window.api.coop.show(id));
      // An answer is also dropped when the effect has been cleaned up, or when it could not be
      // read as the sky with this id. The old drawing then stays, and the next reading asks again.
      if (!gone && scopeCurrent(ticket) && sky?.id === id) setDrawn({ sky, stars: dotCount });
    };
    // The drawn sky stays.
    read().catch(() => undefined);
    return () => {
      gone = true;
    };
  }, [id, dotCount, asks]);
  // The id is compared here too, so that after a change of sky the old stars are not shown under
  // the new one.
  return <ArtSky className="night-group">{drawn?.sky.id === id && <SharedArt sky={drawn.sky} />}</ArtSky>;
}

/**
 * Limits the faces drawn, and with them the names that can be told.
 */
const MOST_FACES = 5;

/** The people who have helped. */
function HelpersLine({ sky: { contributors: count = 0, helpers = [] } }: { sky: CoopChallenge }) {
  const t = useT();
  const mask = useMask();
  if (count === 0) return <p className="group-sky-helpers">{t('coop.group.helpedNone')}</p>;
  const faces = helpers.slice(0, MOST_FACES);
  // Counts from the total and not from the list, which may be shorter: 8 contributors with 6
  // helpers listed give 5 faces and +3. It is held at zero in case the list is longer than the
  // count.
  const more = Math.max(0, count - faces.length);
  // The empty array makes flatMap drop a helper without a name; the face is still drawn.
  const names = faces.flatMap(({ self, name }) => (self ? t('coop.group.helperYou') : name ? mask(name) : []));
  // Whoever is not named is counted among the others, also those with a face but no name. With 8
  // contributors and 5 faces, one of them nameless, 4 names and 4 others are passed.
  const who = makersText(t, names, count - names.length);
  return (
    <Tip text={who} className="group-sky-helpers">
      <span className="group-sky-faces" aria-hidden="true">
        {faces.map(({ name = '', pet }, nth) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they may lack names, and two may share one.
          <FriendFace key={nth} name={name} pet={pet} size={32} />
        ))}
        {more > 0 && <b className="num">+{more}</b>}
      </span>
      <span>{t('coop.group.helped', { n: count })}</span>
      <span className="sr-only">{who}</span>
    </Tip>
  );
}
