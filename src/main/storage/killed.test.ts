import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import { build } from 'vite';
import { expect, test } from 'vitest';
import { entry, kind } from '../../../test/support/endlessWriter';
import { startStorage, temporaryFolder } from '../../../test/support/storage';

const KILLS = 25;

test('a document is whole and up to date whenever the program is killed', async () => {
  const { dataFolder, remove } = temporaryFolder();
  try {
    await build({
      configFile: false,
      logLevel: 'warn',
      build: {
        ssr: join(import.meta.dirname, '../../../test/support/endlessWriter.ts'),
        outDir: join(dataFolder, 'program'),
        emptyOutDir: false,
        rolldownOptions: { output: { entryFileNames: 'writer.mjs' } },
      },
    });
    const script = `import { writeForever } from '${pathToFileURL(join(dataFolder, 'program', 'writer.mjs'))}';
      writeForever(${JSON.stringify(dataFolder)});`;

    let last = 0;
    for (let kill = 0; kill < KILLS; kill += 1) {
      const program = spawn(process.execPath, ['--input-type=module', '-e', script], {
        stdio: ['ignore', 'pipe', 'inherit'],
      });
      let said = '';
      program.stdout.setEncoding('utf8').on('data', (text) => {
        said += text;
      });
      await once(program.stdout, 'data');
      await wait(Math.random() * 30);
      program.kill('SIGKILL');
      await once(program, 'close');

      const told = Number(said.trimEnd().split('\n').at(-1));
      const { open, log } = startStorage({ dataFolder });
      const found = open(kind).read();
      expect(found).toEqual(entry(found.n));
      expect([told, told + 1]).toContain(found.n);
      expect(found.n).toBeGreaterThan(last);
      expect(log()).toBe('');
      last = found.n;
    }
    const left = readdirSync(join(dataFolder, 'profiles', 'guest'));
    expect(left.filter((name) => name.includes('corrupt'))).toEqual([]);
  } finally {
    remove();
  }
});
