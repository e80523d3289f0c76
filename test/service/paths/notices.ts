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

/** What the service tells a person about the others, and copies of the mail that it sent them. */
export type Notices = ReturnType<typeof noticePaths>;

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
    /** Sends an e-mail, of which the person can read a copy in the program. */
    mail(person: Person, copy: Json & { subject: string }) {
      mails.push({ person, copy: { sentTo: person.email, expired: false, ...copy } });
      notify(person, 'mail_copy', null, { subject: copy.subject, mail_id: mails.length });
    },
  };
}
