/*
 * Lists the user's groups in two sections, first those whose sky is running and then the rest with
 * their last outcome and the next start. The list component splits the entries and owns the clock
 * for the waits, and the rows turn an entry into texts for the shared row element. Where no way to
 * a group's sky is given, its row is drawn without anything to press.
 */
import type { Id } from '../../../../../shared/read';
import { type Group, othersCounted } from '../../../store/others/group';
import { useT } from '../../../useT';
import { GroupBadge } from '../../groups/GroupIcon';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { useTickingNow } from '../../kit/useTickingNow';
import { Mate, Mates } from './Mates';
import { type GroupTodayEntry, groupNext, groupTodayKey, type LiveGroupCard } from './ofGroups';
import { togetherLabel, waitLabel } from './times';

interface GroupsTodayProps {
  list: readonly GroupTodayEntry[];
  /**
   * Hides how many others are there, since such counts cannot be kept current without a
   * connection.
   */
  offline: boolean;
  /** The way to a group's sky; undefined where there is none. */
  openGroup: (id: Id | undefined) => (() => void) | undefined;
  onOpenGroups: () => void;
}

/** Each group once, with what its sky is doing. */
export function GroupsToday({ list, offline, openGroup, onOpenGroups }: GroupsTodayProps) {
  const t = useT();
  // flatMap filters and narrows the type in one go: a running entry gives its card, another gives
  // an empty array, which vanishes.
  const running = list.flatMap((entry) => (entry.kind === 'running' ? entry.card : []));
  const rest = list.flatMap((entry) => (entry.kind === 'running' ? [] : entry));
  // Ticks while at least one group still has a wait ahead. An entry with 90000 left keeps it
  // going; undefined counts as 0, and when no entry is above 0 it stops. Date.now() is used
  // because `now` does not exist yet.
  const now = useTickingNow(rest.some((entry) => (groupNext(entry, Date.now()) ?? 0) > 0));
  // Goes to the first section that is drawn: the running one if there is one, otherwise the other.
  // With an empty list neither section appears, nor this link.
  const all = { label: t('coop.groups.allGroups'), onClick: onOpenGroups };
  const hasRunning = running.length > 0;
  return (
    <>
      {hasRunning && (
        <Mates title={t('coop.groups.runningNow')} more={all} single>
          {running.map((card) => (
            <RunningGroupRow
              key={card.kind === 'mine' ? card.challenge.id : `w${card.groupId}`}
              card={card}
              offline={offline}
              open={openGroup(card.groupId)}
            />
          ))}
        </Mates>
      )}
      {rest.length > 0 && (
        <Mates
          title={t(hasRunning ? 'coop.groups.otherGroups' : 'coop.groups.yours')}
          more={hasRunning ? undefined : all}
        >
          {rest.map((entry) => (
            <GroupTodayRow key={entry.group.id} entry={entry} open={openGroup(entry.group.id)} now={now} />
          ))}
        </Mates>
      )}
    </>
  );
}

/** The others who are there: those who focus, or else those who are online. */
function GroupPresence({ group, offline }: { group?: Group; offline: boolean }) {
  const t = useT();
  const { online, focusing } = othersCounted(group);
  // Focusing wins over online: with 4 online and 2 focusing the text names the 2, and with nobody
  // focusing it names the 4.
  if (offline || (online === 0 && focusing === 0)) return null;
  return (
    <span className={`mate-there num ${focusing > 0 ? 'is-focusing' : ''}`}>
      <span className="dot" />
      {focusing > 0 ? t('coop.group.othersFocusing', { n: focusing }) : t('coop.group.othersOnline', { n: online })}
    </span>
  );
}

interface RunningGroupRowProps {
  card: LiveGroupCard;
  offline: boolean;
  /**
   * Without it the row cannot be pressed and has no button to contribute either.
   */
  open?: () => void;
}

function RunningGroupRow({ card, offline, open }: RunningGroupRowProps) {
  const t = useT();
  const { group } = card;
  // Undefined for a sky that the user merely watches. The number of helpers, the time together and
  // the button all hang on it.
  const mine = card.kind === 'mine' ? card.challenge : undefined;
  const sky = card.kind === 'mine' ? card.challenge : card.sky;
  // The operator || passes over an empty name as well as a missing one, so the row keeps a
  // heading.
  const title = group?.name || sky.groupName || t('coop.groupTitle');
  const together = togetherLabel(mine?.personSeconds);
  // Facts that are missing are false or undefined and are filtered out before joining.
  // Contributors are tested against undefined, so a count of 0 is still told. With h at 0 the time
  // together is given in minutes alone.
  const facts = [
    t('coop.starsSoFar', { count: sky.dotCount ?? 0 }),
    mine?.contributors !== undefined && t('coop.groups.helped', { n: mine.contributors }),
    together && (together.h > 0 ? t('coop.group.together', together) : t('coop.group.togetherMinutes', together)),
  ]
    .filter(Boolean)
    .join(' · ');
  // A text here, not a time as in the list above; it serves both the chip and the label for screen
  // readers.
  const now = t('coop.groups.runningNow');
  // A watched sky is explained by having joined later; an own one gets a note only if the user
  // left it. In both cases the button to contribute is missing too.
  const note = !mine ? t('coop.group.joinedAfter') : mine.abandoned ? t('coop.youLeft') : undefined;
  return (
    <Mate
      className="is-running"
      face={<GroupBadge icon={group?.icon} color={group?.iconColor} />}
      onOpen={open}
      label={`${title}: ${now}. ${facts}`}
      end={
        mine &&
        !mine.abandoned &&
        open && (
          <Button look="main" onClick={open}>
            {t('coop.groups.contribute')}
          </Button>
        )
      }
    >
      <p className="mate-lead">
        <b className="cut">{title}</b>
        <span className="chip is-now">
          <span className="dot is-running" />
          <span>{now}</span>
        </span>
        <GroupPresence group={group} offline={offline} />
      </p>
      <small className="num">{facts}</small>
      {note && <small>{note}</small>}
    </Mate>
  );
}

interface GroupTodayRowProps {
  /**
   * Running entries are excluded by type, because they carry a card and are drawn by the other
   * row.
   */
  entry: Exclude<GroupTodayEntry, { kind: 'running' }>;
  open?: () => void;
  /**
   * Comes from the list, so that the rows count down by the same clock.
   */
  now: number;
}

function GroupTodayRow({ entry, open, now }: GroupTodayRowProps) {
  const t = useT();
  const { group } = entry;
  const outcome = t(groupTodayKey(entry) ?? 'coop.group.none');
  // In milliseconds, and undefined when there is no next start to tell. 5400000 is passed to
  // waitLabel as 5400 seconds; 0 or less says that the next one can start now.
  const left = groupNext(entry, now);
  const next =
    left === undefined
      ? undefined
      : left > 0
        ? t('coop.groups.nextIn', { time: waitLabel(t, left / 1000) })
        : t('coop.groups.nextNow');
  // Marks a finished sky that was discovered with the star and its own colour class; other
  // outcomes are plain text.
  const found = entry.kind === 'finished' && entry.state === 'discovered';
  return (
    <Mate
      face={<GroupBadge icon={group.icon} color={group.iconColor} />}
      onOpen={open}
      label={`${group.name}: ${[outcome, next].filter(Boolean).join('. ')}`}
    >
      <b className="cut">{group.name}</b>
      <small className={found ? 'is-found' : undefined}>
        {found && <Icon name="star" size={12} strokeWidth={2.2} />}
        {outcome}
      </small>
      {next && <small className="num">{next}</small>}
    </Mate>
  );
}
