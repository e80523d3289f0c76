/**
 * Opens the program together with the stand-in of its web service, so that every signed-in feature can be tried. While that
 * runs, another start opens a second program on the same service, for another person.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { checkNode, openProgram } from './open.mjs';
import { must, root, setUp } from './setup.mjs';

/** Says where the service of this checkout answers. */
const note = join(root, 'node_modules', '.tovrin-service');

async function runningService() {
  try {
    const address = readFileSync(note, 'utf8');
    const { headers } = await fetch(`${address}/api/client-status`);
    return headers.has('x-tovrin-client-status') ? address : null;
  } catch {
    return null;
  }
}

/**
 * Bundles the TypeScript service into a temporary module, starts it in this process, fills it with
 * people and groups to try, and gives its address. The folder can go right after the import, as
 * the module is then loaded.
 */
async function startService() {
  const { buildScript } = await import('./build.mjs');
  const folder = mkdtempSync(join(tmpdir(), 'tovrin-service-'));
  await buildScript({ name: 'service.mjs', entry: 'test/service/service.ts', format: 'es' }, folder);
  const { startStandIn } = await import(pathToFileURL(join(folder, 'service.mjs')).href);
  rmSync(folder, { recursive: true });

  const { address, account, people, letters, friends, groups, models, discord, age } = await startStandIn();
  // The same function names this socket for the programs, so both ends meet without passing the
  // path around.
  await discord.open(discordOf(address));
  const { ada, ben, cleo } = people;
  age(ben, ada);
  account.of(ada).phone = '5550142';
  friends.befriend(ada, ben);
  for (const friend of people.abroad) friends.befriend(ada, friend);
  const { name } = groups.found('Early birds', ada, ben, ...people.abroad);
  console.log(`The service answers at ${address}. Sign in as`);
  for (const { email, password } of people.all) console.log(`  ${email}  ${password}`);
  console.log(`or with ${ada.firstName}'s phone, ${account.of(ada).phone} in any country,`);
  console.log(
    `or sign up. ${ada.firstName} has all but ${cleo.firstName} and ${people.fay.firstName} as friends, and in the group "${name}".`,
  );
  const open = groups.found('The long table', cleo);
  Object.assign(open, { visibility: 'public', region: 'IE', icon: 'pen', iconColor: 'amber' });
  groups.crowd(open, 180);
  console.log(`${cleo.firstName} has a public one, "${open.name}", with ${open.members.size} members.`);
  console.log('Who is new is welcomed first; once signed in, "Skip" leads past it.');
  console.log('To be two people, run this command once more beside it: it opens a second program on this service.');
  console.log(`An AI with a key of your own takes ${models.key}; Ollama answers at ${address}/ollama.`);
  console.log(`What else the service can say, such as that this version is outdated, is chosen at ${address}/try.`);
  console.log('There you also play the viewers of a stream, and read what its chat and Discord are told.');
  // Prints each code that the service sends, so that a sign-in or sign-up that asks for one can be
  // finished.
  letters.onSent(({ to, purpose, code }) => console.log(`Code for ${to} (${purpose}): ${code}`));
  // Written last, so that another start finds the service only once it is filled.
  writeFileSync(note, address);
  return address;
}

/**
 * The port keeps the sockets of several services apart: port 4000 gives `tovrin-discord-4000`, as
 * a named pipe on Windows and as a file in the temporary folder elsewhere.
 */
function discordOf(address) {
  const name = `tovrin-discord-${new URL(address).port}`;
  return process.platform === 'win32' ? `\\\\?\\pipe\\${name}` : join(tmpdir(), name);
}

/** Nothing goes to the real service, to the providers of AIs, to Twitch or to Discord. */
const at = (address) => ({
  TOVRIN_QA_API_BASE: address,
  TOVRIN_QA_PROVIDERS: address,
  TOVRIN_QA_TWITCH_WS: `${address.replace('http', 'ws')}/eventsub/ws`,
  TOVRIN_QA_TWITCH_HELIX: `${address}/helix`,
  TOVRIN_QA_DISCORD: discordOf(address),
});

checkNode();
const running = await runningService();
if (running) {
  console.log(`Opening another program on the service at ${running}.`);
  // The order matters: a profile set by the caller replaces `second`, which allows a third
  // program, while the addresses come last and cannot be overridden.
  await openProgram({ TOVRIN_QA_PROFILE: 'second', ...process.env, ...at(running) });
} else {
  // The program is built before the service starts, and the service is up before the program
  // opens, because its address goes into the environment.
  setUp();
  must('node', ['scripts/build.mjs']);
  await openProgram({ ...process.env, ...at(await startService()) });
}
