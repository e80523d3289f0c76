/*
 * Serves a page of links, each of which changes the running parts by hand. A link carries the name
 * of its switch as a bare query key; the route looks the name up in the table, runs its function
 * and renders the page again under that name. The functions written here keep nothing themselves:
 * they act on the objects handed in as parts, so an effect lasts until something changes it there.
 */
import type { Account, Accounts } from '../accounts';
import { pageInBetween } from '../faults';
import type { People } from '../people';
import { type Reply, route } from '../router';
import type { createStage } from '../stage';
import { html, pageOf } from '../words';
import type { aiPaths } from './ai';
import type { backgroundPaths } from './backgrounds';
import type { Coop } from './coop';
import type { Groups } from './groups';
import type { modelPaths } from './models';
import type { musicPaths } from './music';
import type { Notices } from './notices';
import type { programPaths } from './program';
import type { strangerPaths } from './strangers';

interface Parts {
  program: ReturnType<typeof programPaths>;
  people: People;
  accounts: Accounts;
  ai: ReturnType<typeof aiPaths>;
  models: ReturnType<typeof modelPaths>;
  music: ReturnType<typeof musicPaths>;
  backgrounds: ReturnType<typeof backgroundPaths>;
  coop: Coop;
  groups: Groups;
  notices: Notices;
  strangers: ReturnType<typeof strangerPaths>;
  stage: ReturnType<typeof createStage>;
  /** Whether the service can be reached, and what is answered in its place. */
  setGone(gone: boolean, page?: Reply): void;
}

/**
 * Counts a day as 24 hours and writes the result in UTC; its first ten characters are the date
 * alone, which is what updateBy takes.
 */
const inDays = (days: number): string => new Date(Date.now() + days * 86_400_000).toISOString();

/** The switches of the service for a person who tries the program by hand: links on the page /try. */
export function switchPaths(parts: Parts) {
  const {
    program,
    people,
    accounts,
    ai,
    models,
    music,
    backgrounds,
    coop,
    groups,
    notices,
    strangers,
    stage,
    setGone,
  } = parts;
  // Merges the change into what accounts.of hands out for each person listed at this moment. Other
  // fields stay as they are, and somebody who joins later is not reached.
  const everybody = (change: Partial<Account>) => {
    for (const person of people.all) Object.assign(accounts.of(person), change);
  };
  // Each key is at once link text, query key and page heading. A key from stage.switches that
  // equals an earlier one here would replace its function, and a later one here would replace it
  // in turn.
  const switches: Readonly<Record<string, () => void>> = {
    'All is well': () => {
      setGone(false);
      stage.restore();
      ai.setThere(true);
      models.say(null);
      program.judge({ status: 'ok' });
      music.restore();
      backgrounds.restore();
      everybody({ termsAccepted: true, deletionAt: null });
      strangers.limitGuests(null);
      // Ten minutes of waiting and three hours of session. The two switches further down overwrite
      // one field each in this same object.
      Object.assign(strangers.rules, { waitMs: 600_000, capMinutes: 180 });
    },
    'This version is outdated': () => program.judge({ status: 'outdated', updateBy: inDays(14).slice(0, 10) }),
    'This version is no longer served': () => program.judge({ status: 'unsupported' }),
    'Nobody has accepted the terms': () => everybody({ termsAccepted: false }),
    'Every account is to be deleted': () => everybody({ deletionAt: inDays(30) }),
    'The AI of the service is gone': () => ai.setThere(false),
    'The AIs of others write nonsense': () => models.say('OUT_OF_SCOPE'),
    'The first soundscape is withdrawn': () => music.withdraw(1),
    'The first soundscape sounds otherwise': () => music.record(1, { hertz: 330, seconds: 20 }),
    'The first scene is withdrawn': () => backgrounds.withdraw(1),
    'Everybody gets notices of the rare kinds': () => {
      for (const person of people.all) notices.tellRare(person);
    },
    'Every group opens a shared sky': () => {
      for (const person of people.all) for (const group of groups.of(person)) coop.openIn(group);
    },
    'Shared skies get three more stars': () => coop.fill(3),
    'Shared skies run out of time': () => coop.runOut(),
    'A day passes since the last shared skies': () => coop.passDay(),
    'A stranger comes and waits for company': strangers.sendVisitor,
    'The stranger loses their connection': () => strangers.endVisit('dropped'),
    'The stranger leaves': () => strangers.endVisit('for good'),
    'Nobody waits for a stranger longer than five seconds': () => Object.assign(strangers.rules, { waitMs: 5_000 }),
    'Sessions with strangers last half an hour at most': () => Object.assign(strangers.rules, { capMinutes: 30 }),
    'Guests have used up their sessions for today': () =>
      strangers.limitGuests({ reason: 'guest_address_day', retryAfter: 5_400 }),
    ...stage.switches,
    'The service is gone': () => setGone(true),
    'A firewall refuses the service': () => setGone(true, pageInBetween(403)),
    'The network wants a log-in': () => setGone(true, pageInBetween(200)),
  };
  // A link of only a query keeps the path and drops the switch chosen before. 'All is well'
  // becomes ?All%20is%20well, a key without a value, which is why the route asks with has.
  const page = (chosen: string) =>
    pageOf(
      chosen || 'The service',
      html`<ul>${Object.keys(switches).map((name) => html`<li><a href="?${encodeURIComponent(name)}">${name}</a></li>`)}</ul>
        <p>The program hears of it with the next thing that it asks; at the latest when it starts again.</p>${stage.show()}`,
    );
  return {
    routes: [
      route('GET /try', ({ query }) => {
        // Searching the table's own keys means that an unknown name finds nothing: no switch is
        // run and the page gets its general heading. Of several known names, the first in the
        // table wins.
        const chosen = Object.keys(switches).find((name) => query.has(name)) ?? '';
        switches[chosen]?.();
        // Called on each visit, with empty strings for what the query lacks, and before the page
        // is built, because that includes stage.show().
        stage.redeem(query.get('redeem') ?? '', query.get('words') ?? '');
        return page(chosen);
      }),
    ],
  };
}
