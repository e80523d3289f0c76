import type { Json } from '../../../src/shared/read';
import type { Live } from '../live';
import type { Person } from '../people';
import { gone, memberRoute, reply } from '../router';

const PAGE = 20;

interface Notice {
  id: number;
  type: string;
  at: string;
  read: boolean;
  actorName: string | null;
  data: Json;
}

/** The service's news for a person about the others, and copies of the mail that it sent them. */
export type Notices = ReturnType<typeof noticePaths>;

/** Further news of the service, besides those that follow from people's actions here. */
const RARE: readonly [type: string, actorName: string | null, data: Json][] = [
  ['time_off_offer', null, { from: '2026-02-02', to: '2026-02-05', message: 'You were away for a few days.' }],
  ['self_report_expiry', null, { minutes: 40, groups: [{ id: 1, name: 'Early birds', owner: 'Ada Winter' }] }],
  ['weekly_group_summary', 'Early birds', { group_id: 1 }],
  ['group_goal_reminder', 'Early birds', { group_id: 1 }],
  ['group_badge', 'Early birds', { group_id: 1, achievement_ids: ['warmingUp', 'firstFocus'] }],
  ['group_achievement', 'Early birds', { group_id: 1, achievement_id: 'firstFocus' }],
  ['coop_failed', null, { category: 'duo', artKept: true }],
  ['of_a_later_version', null, { message: 'Something that this version has no words for.' }],
];

const MAIL = {
  subject: 'A new computer signed in',
  blocks: [
    { t: 'h1', text: 'Was this you?' },
    { t: 'p', spans: [{ text: 'Somebody signed in on ' }, { text: 'a new computer', b: true }, { text: '.' }] },
    { t: 'button', href: 'https://example.org/devices/review', text: 'Review your devices' },
  ],
};

export function noticePaths(live: Live) {
  const feeds = new Map<Person, Notice[]>();
  const mails: { person: Person; copy: Json }[] = [];
  let ids = 0;
  const feedOf = (person: Person) => feeds.get(person) ?? [];

  function notify(person: Person, type: string, actorName: string | null, data: Json = {}): void {
    ids += 1;
    const notice = { id: ids, type, at: new Date().toISOString(), read: false, actorName, data };
    feeds.set(person, [notice, ...feedOf(person)]);
    live.toPerson(person, 'friends');
  }

  /** Sends an e-mail, of which the person can read a copy in the program. */
  function mail(person: Person, copy: Json & { subject: string }): void {
    mails.push({ person, copy: { sentTo: person.email, expired: false, ...copy } });
    notify(person, 'mail_copy', null, { subject: copy.subject, mail_id: mails.length });
  }

  return {
    routes: [
      memberRoute('GET /api/notifications', ({ session: { person }, query }) => {
        const before = Number(query.get('before') ?? Number.POSITIVE_INFINITY);
        const older = feedOf(person).filter(({ id }) => id < before);
        const unread = feedOf(person).filter(({ read }) => !read).length;
        return reply(200, { notifications: older.slice(0, PAGE), unread, has_more: older.length > PAGE });
      }),
      memberRoute('POST /api/notifications/seen', ({ session: { person } }) => {
        for (const notice of feedOf(person)) notice.read = true;
        return reply(200, { ok: true });
      }),
      memberRoute('GET /api/mail/:id', ({ session: { person }, params }) => {
        const mail = mails[Number(params.id) - 1];
        return mail?.person === person ? reply(200, mail.copy) : gone();
      }),
    ],
    notify,
    mail,
    /** Tells a person one of each kind that nobody else here brings about. */
    tellRare(person: Person): void {
      for (const notice of RARE) notify(person, ...notice);
      mail(person, MAIL);
    },
  };
}
