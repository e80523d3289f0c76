import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { startHangWatch } from './hangWatch';

let folder: string;
beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'tovrin-hang-'));
  await build({
    configFile: false,
    logLevel: 'warn',
    build: {
      ssr: join(import.meta.dirname, 'hangWatchThread.ts'),
      outDir: folder,
      emptyOutDir: false,
      rolldownOptions: { output: { entryFileNames: 'hangWatch.mjs' } },
    },
  });
});
afterAll(() => rmSync(folder, { recursive: true }));

test('a blocked core is logged, marked and reported while it blocks, and the mark goes when it responds', async () => {
  const reports: unknown[] = [];
  const service = createServer(async (request, response) => {
    let body = '';
    for await (const chunk of request) body += chunk;
    reports.push({ method: request.method, type: request.headers['content-type'], body: JSON.parse(body) });
    response.end();
  }).listen(0, '127.0.0.1');
  await vi.waitFor(() => expect(service.listening).toBe(true));

  const logFile = join(folder, 'startup.log');
  const stuckFile = join(folder, 'main-stuck.json');
  const watch = startHangWatch(
    join(folder, 'hangWatch.mjs'),
    { logFile, stuckFile },
    { logAfterMs: 1_500, reportAfterMs: 1_500 },
  );
  watch.stage('s'.repeat(100));
  watch.allowReport({
    address: `http://127.0.0.1:${(service.address() as AddressInfo).port}/api/crash-reports`,
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'MainUnresponsive', context: null }),
  });

  const from = Date.now();
  // The event loop stands still here, as in a real hang.
  while (!existsSync(stuckFile) && Date.now() - from < 20_000);
  const stage = 's'.repeat(80);
  const marked = JSON.parse(readFileSync(stuckFile, 'utf8'));
  expect(marked).toEqual({ pid: process.pid, since: expect.any(Number), stage });

  await vi.waitFor(() => expect(existsSync(stuckFile)).toBe(false));
  await vi.waitFor(() => expect(reports).toHaveLength(1));
  expect(reports).toEqual([
    {
      method: 'POST',
      type: 'application/json',
      body: {
        name: 'MainUnresponsive',
        context: { kind: 'main-unresponsive', stage, silentMs: expect.any(Number) },
      },
    },
  ]);
  expect(readFileSync(logFile, 'utf8')).toMatch(
    new RegExp(
      `^\\S+Z \\[error\\] main process not responding for \\ds, at stage "${stage}"\n` +
        '\\S+Z \\[info\\] main process responding again after \\ds\n$',
    ),
  );
  watch.stop();
  service.close();
});
