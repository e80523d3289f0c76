/*
 * Starts a web service on a free local port and hands back one object with which a test steers it
 * and sees what it received. An HTTP request takes its fault on arrival, is read and recorded,
 * gets its answer from the first route that matches, and is sent back, while the fault may delay,
 * replace or cut this at several points. WebSocket upgrades go round that path, straight to the
 * Twitch events or the live connections. The route families are built around shared objects for
 * people, accounts and live connections, so what one family changes another can see.
 */
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { createAccounts } from './accounts';
import { companyPaths } from './company';
import { createDiscord } from './discord';
import { createFaults, type Fault } from './faults';
import { createLetters } from './letters';
import { createLive } from './live';
import { livedProfile } from './lives';
import { accountPaths } from './paths/account';
import { aiPaths } from './paths/ai';
import { authPaths } from './paths/auth';
import { backgroundPaths } from './paths/backgrounds';
import { focusPaths } from './paths/focus';
import { modelPaths } from './paths/models';
import { musicPaths } from './paths/music';
import { opinionPaths } from './paths/opinions';
import { programPaths } from './paths/program';
import { skyPaths } from './paths/sky';
import { streamPaths } from './paths/stream';
import { switchPaths } from './paths/switches';
import { syncPaths } from './paths/sync';
import { twitchPaths } from './paths/twitch';
import { createPeople, type Person } from './people';
import { match, type Pattern, type Received, type Reply, reply } from './router';
import { createStage } from './stage';
import { EVENTS_PATH } from './twitch/eventSub';
import { createTwitch } from './twitch/twitch';

/**
 * A stand-in of the product's web service: real HTTP on a port of this machine, its memory its own. A family of paths is
 * one file in `paths` that answers its routes, and whatever a test wants to set or see.
 */
export type StandIn = Awaited<ReturnType<typeof startStandIn>>;

export async function startStandIn() {
  const people = createPeople();
  const accounts = createAccounts(people);
  const letters = createLetters();
  const live = createLive();
  const program = programPaths();
  const account = accountPaths(people, accounts, letters, live);
  const focus = focusPaths(live);
  const sync = syncPaths(live);
  const ai = aiPaths();
  const models = modelPaths();
  const twitch = createTwitch();
  const discord = createDiscord();
  const links = twitchPaths(twitch);
  const company = companyPaths({ live, people, accounts, focus, sync });
  const stream = streamPaths(company.groups.of);
  const families = {
    program,
    auth: authPaths(people, accounts, letters),
    account,
    focus,
    sync,
    sky: skyPaths(),
    ai,
    models,
    opinions: opinionPaths(),
    music: musicPaths(live),
    backgrounds: backgroundPaths(live),
    ...company,
    stream,
    links,
    twitch,
  };
  const faults = createFaults();
  // HTTP and the live connections have to change together: the faults decide about requests, and
  // the mood of `live` about connections that are upgraded and never meet a fault.
  const setGone = (gone: boolean, page?: Reply) => {
    faults.setGone(gone, page);
    live.set(gone ? 'refusing' : 'well');
  };
  // `address` is declared further down, once the port is known. The arrow puts off reading it
  // until a switch is used; passing the value here would throw.
  const stage = createStage({ people, twitch, links, stream, discord, address: () => address });
  const switches = switchPaths({ ...families, people, accounts, stage, setGone });
  // The order of the families is the order of matching, with the switches last, because `answer`
  // stops at the first pattern that fits. Whatever is put into `families` needs a `routes` list.
  const routes = [...Object.values(families), switches].flatMap((family) => family.routes);
  const requests: Received[] = [];

  function answer(request: Received): Reply | Promise<Reply> {
    // This comes before the session is looked up, so a refused request neither counts as a use of
    // the session nor reaches a route.
    const refusal = program.refusal(request);
    if (refusal) return refusal;
    const token = request.headers.get('authorization')?.replace(/^Bearer /, '') ?? '';
    // An unknown token is no refusal yet: the route gets a null session, and `memberRoute` turns
    // that into a 401 while `route` answers all the same.
    const session = people.sessions.get(token) ?? null;
    if (session) session.lastUsedAt = new Date().toISOString();
    // Inside the loop `answer` is the route's own handler and hides the outer function, so the
    // call below does not recurse.
    for (const { pattern, answer } of routes) {
      const params = match(pattern, request.method, request.path);
      if (params) return answer({ ...request, session, params });
    }
    return reply(404, { message: 'Not found.' });
  }

  async function serve(incoming: IncomingMessage, outgoing: ServerResponse, fault: Fault): Promise<void> {
    if (fault.cut === 'before-reading') return cut(incoming);
    const request = await read(incoming, fault);
    // Recorded after reading and before answering: `received` also lists requests that are refused
    // or answered by a fault, but none that was cut before reading.
    requests.push(request);
    // An answer from the fault replaces the routes altogether, so nothing that a route would have
    // changed is changed.
    const answered = fault.answer ?? (await answer(request));
    // The waiting starts when the route has done its work. A test can therefore see the effects of
    // a request whose caller still has no answer, or loses it to the cut below.
    await fault.after;
    if (fault.delayMs) await wait(fault.delayMs, null, { ref: false });
    if (fault.cut === 'before-answering') return cut(incoming);
    // The reply's own headers come last and win over the program's of the same name.
    send(outgoing, { ...answered, headers: { ...program.headers(), ...answered.headers } }, fault);
  }

  const server = createServer((incoming, outgoing) => {
    const { pathname } = addressOf(incoming);
    // The fault is taken before the body is read, so faults are dealt out in the order in which
    // requests arrive, not in which they are complete.
    serve(incoming, outgoing, faults.take(incoming.method ?? 'GET', pathname)).catch((error: unknown) => {
      // A mistake in a route must not look like a network that fails.
      console.error(error);
      send(outgoing, reply(500, { message: String(error) }));
    });
  });
  server.on('upgrade', (request, socket, head) => {
    // `connect` is called without its object, so it must not rely on `this`; the one of the Twitch
    // events works with closures.
    const { connect } = addressOf(request).pathname === EVENTS_PATH ? twitch.events : live;
    connect(request, socket, head);
  });
  server.listen(0, '127.0.0.1');
  // Port 0 lets the system choose a free one, which `server.address()` knows only after listening
  // has begun.
  await once(server, 'listening');
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  return {
    ...families,
    people,
    /** Somebody has been here for long, has much to show, and has often focused beside a friend. */
    age(person: Person, friend: Person): void {
      families.profiles.tell(person, livedProfile());
      // The third argument follows from the remainder by four: 60 gives 25, 21 gives 35, 30 gives
      // 45 and 51 gives 55.
      for (const ago of [60, 51, 44, 43, 30, 22, 21, 15, 9, 8, 3, 2]) {
        families.cofocus.remember(friend, person, 25 + (ago % 4) * 10, ago);
      }
    },
    live,
    /** The codes that it has sent. */
    letters,
    /** For `TOVRIN_QA_API_BASE` and `TOVRIN_QA_PROVIDERS`. Ollama is below it, at `/ollama`. */
    address,
    /** For `TOVRIN_QA_TWITCH_WS` and `TOVRIN_QA_TWITCH_HELIX`. */
    twitchWs: `${address.replace(/^http/, 'ws')}${EVENTS_PATH}`,
    twitchHelix: `${address}/helix`,
    discord,
    fail: faults.add,
    hold: faults.hold,
    /** Nobody can reach it any more, and whoever tries may get a `page` instead; or they can again. */
    setGone,
    /** The requests that arrived whole, to one path or to all. */
    received: (pattern?: Pattern) =>
      requests.filter(({ method, path }) => pattern === undefined || match(pattern, method, path)),
    async close() {
      // The close event waits for every open connection, so all are ended before it is awaited.
      // `closeAllConnections` leaves upgraded sockets alone, which is why `live` and the Twitch
      // events cut off their own.
      server.close();
      live.cutOff();
      twitch.events.cutOff();
      discord.close();
      server.closeAllConnections();
      await once(server, 'close');
    },
  };
}

const addressOf = (incoming: IncomingMessage): URL => new URL(incoming.url ?? '/', 'http://service');

const cut = (incoming: IncomingMessage): void => {
  incoming.socket.destroy();
};

/** So long a piece is on its way. */
const travel = (piece: Uint8Array, { bytesPerMs }: Fault) => bytesPerMs && wait(piece.length / bytesPerMs);

async function read(incoming: IncomingMessage, fault: Fault): Promise<Received> {
  const pieces: Uint8Array[] = [];
  for await (const piece of incoming) {
    pieces.push(piece);
    // The next piece is not taken before this wait is over, which slows the upload itself.
    await travel(piece, fault);
  }
  const headers = new Headers(incoming.headers as Record<string, string>);
  const { pathname, searchParams } = addressOf(incoming);
  return {
    method: incoming.method ?? 'GET',
    path: pathname,
    query: searchParams,
    headers,
    body: await bodyOf(Buffer.concat(pieces), headers),
  };
}

async function bodyOf(bytes: Uint8Array<ArrayBuffer>, headers: Headers): Promise<unknown> {
  const type = headers.get('content-type') ?? '';
  // The type carries the boundary between the parts, without which the form could not be taken
  // apart.
  if (type.startsWith('multipart/')) return new Response(bytes, { headers: { 'content-type': type } }).formData();
  try {
    return JSON.parse(new TextDecoder().decode(bytes));
  } catch {
    // An empty body ends here too, since `JSON.parse` throws on it.
    return undefined;
  }
}

function send(outgoing: ServerResponse, { status, body, headers }: Reply, fault: Fault = {}): void {
  const { cut, stall, bytesPerMs } = fault;
  const raw = body instanceof Uint8Array;
  const bytes = raw ? Buffer.from(body) : Buffer.from(body === undefined ? '' : JSON.stringify(body));
  outgoing.writeHead(status, {
    ...(body !== undefined && { 'content-type': raw ? 'application/octet-stream' : 'application/json' }),
    ...(status !== 204 && { 'content-length': bytes.length }),
    ...headers,
  });
  // A pace goes before `cut` and `stall`. Without one, these two send half of what the content
  // length promised, 50 bytes of 101; then `cut` breaks the connection, and `stall` leaves the
  // caller waiting for the rest.
  if (bytesPerMs) void sendSlowly(outgoing, bytes, fault);
  else if (!cut && !stall) outgoing.end(bytes);
  else outgoing.write(bytes.subarray(0, bytes.length / 2), () => cut && outgoing.destroy());
}

/**
 * Waits before each piece, not after it: 40,000 bytes at 16 per millisecond go out as 16,384,
 * 16,384 and 7,232, after waits of 1,024, 1,024 and 452 ms.
 */
async function sendSlowly(outgoing: ServerResponse, bytes: Uint8Array, fault: Fault): Promise<void> {
  const PIECE = 16_384;
  for (let at = 0; at < bytes.length; at += PIECE) {
    const piece = bytes.subarray(at, at + PIECE);
    await travel(piece, fault);
    outgoing.write(piece);
  }
  outgoing.end();
}
