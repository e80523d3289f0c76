/*
 * Decides for each type of notice how it is sorted, worded, drawn, hidden on air and where it
 * leads. `KINDS` is a table from the type to such an entry, and `kindOf` looks it up, with
 * `UNKNOWN` for types that have none. `noticeText`, `isPrivate` and `actsOf` go through `kindOf`,
 * so a new type needs no change in them. The data of a notice is untyped and is read field by
 * field with the helpers from `read`: a missing or odd value leads to a plainer text or to no
 * button. No state is kept.
 */
import type { CatalogKey, Translate } from '../../../../../i18n/translate';
import { isDay } from '../../../../../shared/days';
import type { Stretch } from '../../../../../shared/progression/absence';
import {
  finite,
  type Id,
  type Json,
  list,
  number,
  own,
  readId,
  record,
  text,
  texts,
  word,
} from '../../../../../shared/read';
import type { Notice } from '../../../store/others/notice';
import type { GroupTarget, SkyTab } from '../../../store/places';
import { groupBadgeName, groupBadgeNotice } from '../../badges/groupBadges';
import type { IconName } from '../../kit/icons';

/** The categories into which notices are sorted. */
export const CATEGORIES = ['cheers', 'cofocus', 'groups', 'friends'] as const;
export type NoticeCategory = (typeof CATEGORIES)[number];

/** A group to which the user can give focus that they report themselves. */
export interface ReportGroup {
  readonly id: Id;
  readonly name: string;
  readonly owner: string;
}

/** Where a notice leads. */
export type Way =
  | { to: 'group'; target: GroupTarget }
  | { to: 'skies'; at?: SkyTab }
  | { to: 'mail'; id: Id }
  | { to: 'week'; group: Id; name: string; week?: string }
  | { to: 'report'; groups: readonly ReportGroup[] }
  | { to: 'rest'; stretch: Stretch };

/**
 * A button of a notice: its text and where it leads. The labels are a closed set, so a new one has
 * to be added here before an entry can use it.
 */
export interface Act {
  readonly label: CatalogKey &
    (
      | `notif.${'view' | 'viewSummary' | 'selfReportDetails' | 'mailCopy.read' | 'timeOffOffer.action'}`
      | 'weekly.viewGroup'
    );
  readonly way: Way;
}

type Tint = 'teal' | 'amber' | 'rose' | 'sky' | 'indigo';

/** A type that needs more than a text and buttons has a line in `NoticeCard.tsx` too. */
interface Kind {
  readonly category: NoticeCategory;
  readonly icon: IconName;
  readonly tint: Tint;
  /** `name` is that of the person or group that it is about. */
  readonly says: (t: Translate, name: string, notice: Notice) => string;
  /** The part that nobody may read on air: the name of another person, or the subject of a mail. */
  readonly hides?: 'name' | 'subject';
  /** The badge that is its picture. */
  readonly badge?: (data: Json) => string;
  /**
   * May hold `undefined` for an action that this notice lacks the data for; `actsOf` drops those.
   */
  readonly acts?: (notice: Notice) => readonly (Act | undefined)[];
  /** It is gone when it is over. */
  readonly perishes?: true;
}

type Named = CatalogKey & `notif.${string}`;
/** A text that says no more than who it is about. */
const names =
  (key: Named) =>
  (t: Translate, name: string): string =>
    t(key as 'notif.nowFriends', { name });

/** The service may name what this version has no words for. */
const said = (t: Translate, key: string): string => t(key as CatalogKey & 'common.close');

/**
 * Blank or missing names come out as an empty string, by which the callers choose the wording
 * without a name.
 */
const groupName = ({ data }: Notice): string => text(data.group_name).trim();
/**
 * A message of spaces counts as none, so " " gives the generic text and " Hello " gives "Hello".
 */
const message = ({ data }: Notice, t: Translate): string => text(data.message).trim() || t('notif.generic');

/**
 * Makes an `acts` function for an entry: the place within the group is fixed in the table, the
 * group comes from the notice. Without a readable id there is no button, since it would lead
 * nowhere.
 */
const toGroup =
  (at: GroupTarget['at'], label: Act['label'] = 'weekly.viewGroup') =>
  ({ data }: Notice): Act[] => {
    const group = readId(data.group_id);
    return group === undefined ? [] : [{ label, way: { to: 'group', target: { group, at } } }];
  };

/**
 * `badgeOf` has to be the same function as the entry's `badge`, or the button would lead to
 * another badge than the one pictured.
 */
const toBadge =
  (badgeOf: (data: Json) => string, open: boolean) =>
  ({ data }: Notice): Act[] => {
    const group = readId(data.group_id);
    if (group === undefined) return [];
    const target = { group, at: 'achievements', badge: { id: badgeOf(data), open } } as const;
    return [{ label: 'notif.view', way: { to: 'group', target } }];
  };

/** The shared sky that has ended: a group's lies in the group. */
const toSky = ({ data }: Notice): Act[] => {
  const group = number(data.group_id);
  // A group's sky needs both the category and the id. With category "group" and no id the button
  // still works: it leads to the skies with no tab named. With "duo" an id is ignored and the duo
  // tab is named.
  const way: Way =
    data.category === 'group' && group !== undefined
      ? { to: 'group', target: { group, at: 'sky' } }
      : { to: 'skies', at: data.category === 'duo' ? 'duo' : undefined };
  return [{ label: 'notif.view', way }];
};

const reportGroups = (data: Json): ReportGroup[] =>
  list(data.groups, (group) => {
    const { id: named, name, owner } = record(group);
    const id = readId(named);
    // A group without a readable id is left out, as its row could not be opened. A missing name or
    // owner does not cost it its place.
    return id === undefined ? undefined : { id, name: text(name), owner: text(owner) };
  });

/** The days that somebody may have rested on. */
function quietStretch({ from, to }: Json): Stretch | undefined {
  // Days are compared as text, which works because year, month and day stand in that order. The
  // same day twice is a stretch of one day; 2 March to 1 March gives `undefined`, and with it no
  // button.
  return isDay(from) && isDay(to) && from <= to ? { from, to } : undefined;
}

/**
 * A notice can tell of several badges at once; the first one is its picture and the target of its
 * button.
 */
const firstOf = (data: Json): string => texts(data.achievement_ids)[0] ?? '';
const oneOf = (data: Json): string => text(data.achievement_id);

/**
 * What the entries of one family share. An entry spreads it first and then sets its own fields, so
 * that those win: the weekly summary is a `group` with another icon and tint.
 */
const cheer = { category: 'cheers', icon: 'heart', tint: 'rose', hides: 'name' } as const;
const cofocus = { category: 'cofocus', icon: 'cofocus', tint: 'indigo', hides: 'name' } as const;
const group = { category: 'groups', icon: 'groups', tint: 'amber' } as const;
const sky = { category: 'friends', icon: 'coop_sky', tint: 'indigo' } as const;
const other = { category: 'friends', icon: 'account', tint: 'teal' } as const;

/**
 * Refusals that ask for another length. Their texts take the minutes; other reasons are looked up
 * under `cofocus.reason`.
 */
const REFUSED = { longer: 'notif.cofocusLonger', shorter: 'notif.cofocusShorter' } as const;

/** All that the service tells, one entry for each type. */
const KINDS: Readonly<Record<string, Kind>> = {
  cheer_reply: {
    ...cheer,
    // The reply comes as an id, which names the catalog entry: "letsGo" is looked up as
    // `cheer.reply.letsGo`.
    says: (t, name, { data }) =>
      t('notif.cheerReplied', { name, reply: said(t, `cheer.reply.${text(data.reply_id)}`) }),
  },
  cheer_ignored: { ...cheer, says: names('notif.cheerIgnored') },

  cofocus_invite: { ...cofocus, says: names('notif.cofocusInvite') },
  cofocus_accepted: { ...cofocus, says: names('notif.cofocusAccepted') },
  cofocus_waiting: { ...cofocus, says: names('notif.cofocusWaiting') },
  cofocus_started: { ...cofocus, says: names('notif.cofocusStarted') },
  cofocus_no_show: { ...cofocus, says: names('notif.cofocusNoShow') },
  cofocus_no_reply: { ...cofocus, says: names('notif.cofocusNoReply') },
  cofocus_rejected: {
    ...cofocus,
    // Goes from the most exact wording to the plainest. "longer" with 50 minutes names the 50, and
    // 0 stands where minutes are missing; "busy" is told with its own words; no reason at all
    // gives the bare refusal.
    says(t, name, { data }) {
      const reason = text(data.reason);
      const length = own(REFUSED, reason);
      if (length) return t(length, { name, n: finite(data.minutes, 0) });
      return reason
        ? t('notif.cofocusRejectedWhy', { name, why: said(t, `cofocus.reason.${reason}`) })
        : t('notif.cofocusRejected', { name });
    },
  },

  group_achievement: {
    ...group,
    badge: oneOf,
    says: (t, name, { data }) =>
      t('notif.groupAchievement', { name, ach: groupBadgeName(oneOf(data), oneOf(data), t) }),
    acts: toBadge(oneOf, false),
  },
  group_badge: {
    ...group,
    badge: firstOf,
    // The name is not used here: `groupBadgeNotice` makes the whole line from the notice.
    says: (t, _, notice) => groupBadgeNotice(notice, t),
    acts: toBadge(firstOf, true),
  },
  weekly_group_summary: {
    ...group,
    icon: 'charts',
    tint: 'teal',
    says: names('notif.weeklySummary'),
    // Two buttons, the group first and then the summary. The id is checked up front because the
    // summary needs it as well.
    acts(notice) {
      const id = readId(notice.data.group_id);
      if (id === undefined) return [];
      // For a notice about a group, `actorName` is taken as the name of the group. The week may be
      // missing, which `Way` allows.
      const way: Way = { to: 'week', group: id, name: notice.actorName ?? '', week: word(notice.data.week_start) };
      return [...toGroup('members')(notice), { label: 'notif.viewSummary', way }];
    },
  },
  group_goal_reminder: { ...group, says: names('notif.goalReminder'), acts: toGroup('members') },
  group_commitment_reminder: { ...group, says: names('notif.commitReminder'), acts: toGroup('members') },
  group_fallback_reset: { ...group, says: names('notif.fallbackReset'), acts: toGroup('members') },
  group_ownership_transferred: { ...group, says: names('notif.ownerTransferred'), acts: toGroup('members') },
  group_mode_hardcore: { ...group, says: names('notif.groupModeHardcore') },
  group_member_joined: {
    ...group,
    hides: 'name',
    // Any `via` other than "code" is told as a link, a missing one too.
    says: (t, name, { data }) =>
      t(data.via === 'code' ? 'notif.groupMemberJoinedCode' : 'notif.groupMemberJoinedLink', {
        name,
        group: text(data.group_name),
      }),
  },
  self_report_expiry: {
    ...group,
    icon: 'unsorted_bank',
    tint: 'sky',
    perishes: true,
    says: (t, _, { data }) => t('notif.selfReportExpiry', { n: finite(data.minutes, 0) }),
    // Without a group to give the focus to there is nothing to explain, so the button is left out
    // while the text stays.
    acts({ data }) {
      const groups = reportGroups(data);
      return [groups.length > 0 ? { label: 'notif.selfReportDetails', way: { to: 'report', groups } } : undefined];
    },
  },

  coop_duo_request: { ...sky, hides: 'name', says: names('notif.coopDuoRequest') },
  coop_duo_accepted: { ...sky, hides: 'name', says: names('notif.coopDuoAccepted') },
  coop_duo_unavailable: { ...sky, hides: 'name', says: names('notif.coopDuoUnavailable') },
  coop_partner_left: { ...sky, hides: 'name', says: names('notif.coopPartnerLeft') },
  coop_group_started: {
    ...sky,
    category: 'groups',
    hides: 'name',
    perishes: true,
    // Two names are in play: `name` is the person, already masked if need be, and the group's own
    // name comes from the data and is shown as it is.
    says(t, name, notice) {
      const group = groupName(notice);
      return group ? t('notif.coopGroupStartedNamed', { name, group }) : t('notif.coopGroupStarted', { name });
    },
    acts: toGroup('sky'),
  },
  coop_group_cancelled: {
    ...sky,
    category: 'groups',
    says(t, _, notice) {
      const group = groupName(notice);
      return group ? t('notif.coopGroupCancelled', { group }) : t('notif.coopGroupCancelledPlain');
    },
    acts: toGroup('sky'),
  },
  coop_discovered: {
    ...sky,
    // The category is checked first, so a group name that comes along with "duo" is not shown.
    says(t, _, notice) {
      if (notice.data.category === 'duo') return t('notif.coopDiscoveredDuo');
      const group = groupName(notice);
      return group ? t('notif.coopDiscoveredGroupNamed', { group }) : t('notif.coopDiscoveredGroup');
    },
    acts: toSky,
  },
  coop_failed: {
    ...sky,
    // Only a true boolean counts as kept; a missing value or the text "true" gives the plain
    // failure.
    says: (t, _, { data }) => t(data.artKept === true ? 'notif.coopFailedKept' : 'notif.coopFailed'),
    acts: toSky,
  },

  friend_accepted: { ...other, hides: 'name', says: names('notif.nowFriends') },
  mail_copy: {
    ...other,
    hides: 'subject',
    // What other entries get as a name is the subject of the mail here, because `subjectOf` picks
    // it by `hides`.
    says: (t, subject) => t('notif.mailCopy', { subject }),
    acts({ data }) {
      const id = readId(data.mail_id);
      return [id === undefined ? undefined : { label: 'notif.mailCopy.read', way: { to: 'mail', id } }];
    },
  },
  time_off_offer: {
    ...other,
    icon: 'time_off',
    says: (t, _, notice) => message(notice, t),
    acts({ data }) {
      const stretch = quietStretch(data);
      // `stretch &&` yields `undefined` for unreadable days, which `actsOf` drops: the message
      // stays, without a button.
      return [stretch && { label: 'notif.timeOffOffer.action', way: { to: 'rest', stretch } }];
    },
  },
};

/** News that only a newer service knows stand in its own words. */
const UNKNOWN: Kind = { ...other, says: (t, _, notice) => message(notice, t) };

/**
 * `own` looks at the table's own entries, so a type such as "constructor", which every object
 * inherits, falls to `UNKNOWN` and is not taken for an entry.
 */
export const kindOf = (type: string): Kind => own(KINDS, type) ?? UNKNOWN;

/** Of a mail it is what the mail is about. */
const subjectOf = ({ type, actorName, data }: Notice): string =>
  kindOf(type).hides === 'subject' ? text(data.subject) : (actorName ?? '');

/** Whether there is something in it that on air nobody may read. */
export const isPrivate = (notice: Notice): boolean =>
  kindOf(notice.type).hides !== undefined && subjectOf(notice) !== '';

/** The notice in one line. Private parts go through `mask`. */
export function noticeText(t: Translate, notice: Notice, mask = (value: string) => value): string {
  // The mask is applied before the sentence is built, so the words around the name stay readable
  // and no entry has to think of masking.
  const { hides, says } = kindOf(notice.type);
  const subject = subjectOf(notice);
  return says(t, hides ? mask(subject) : subject, notice);
}

/** The actions for it. */
export const actsOf = (notice: Notice): Act[] =>
  (kindOf(notice.type).acts?.(notice) ?? []).filter((act) => act !== undefined);
