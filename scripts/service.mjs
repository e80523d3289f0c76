/** Opens the program together with the stand-in of its web service, so that every signed-in feature can be tried. */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { goOnAs, root, setUp } from './setup.mjs';

setUp();
const { buildScript } = await import('./build.mjs');
const folder = mkdtempSync(join(tmpdir(), 'tovrin-service-'));
await buildScript({ name: 'service.mjs', entry: 'test/service/service.ts', format: 'es' }, folder);
const { startStandIn } = await import(pathToFileURL(join(folder, 'service.mjs')).href);
rmSync(folder, { recursive: true });

const { address, people, letters } = await startStandIn();
console.log(`The service answers at ${address}. Sign in as`);
for (const { email, password } of people.all) console.log(`  ${email}  ${password}`);
console.log('or sign up. To be two people, open another program beside this one:');
console.log(`  TOVRIN_QA_API_BASE=${address} TOVRIN_QA_PROFILE=second npm start`);
letters.onSent(({ to, purpose, code }) => console.log(`Code for ${to} (${purpose}): ${code}`));

goOnAs(process.execPath, [join(root, 'scripts', 'start.mjs'), ...process.argv.slice(2)], {
  ...process.env,
  TOVRIN_QA_API_BASE: address,
});
