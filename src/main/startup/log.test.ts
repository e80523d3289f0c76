import { appendFileSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { createStartupLog, describeError } from './log';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'tovrin-log-'));
  stopTime();
});
afterEach(() => {
  vi.useRealTimers();
  rmSync(folder, { recursive: true });
});

const path = () => join(folder, 'startup.log');
const read = () => readFileSync(path(), 'utf8');
const open = () =>
  createStartupLog({
    dataFolder: folder,
    logs: { to: (file, level, message) => appendFileSync(join(folder, file), `[${level}] ${message}\n`) },
  });

test('tells stages, notes and failures with the time since the process started', () => {
  const log = open();
  const stages: string[] = [];
  log.onStage(() => stages.push('replaced'));
  log.onStage((name) => {
    stages.push(name);
    throw new Error('a listener fails');
  });
  log.begin('v1.0.0 linux 6.1');
  expect(log.lastStage()).toBe('launch');
  // With the clock stopped this reading stays valid; 20 ms later the log rounds to exactly `start
  // + 20`.
  const start = Math.round(performance.now());
  vi.advanceTimersByTime(20);
  log.stage('lock', 'acquired in 3ms');
  log.stage('ready');
  log.note('warn', 'window not responding');
  log.error('data', new TypeError('no\n  disk'));
  expect(read()).toBe(
    [
      '[info] --- launch v1.0.0 linux 6.1',
      '[info] lock +20ms acquired in 3ms',
      '[info] ready +20ms',
      '[warn] window not responding +20ms',
      '[error] data failed: TypeError: no disk +20ms',
      '',
    ]
      .join('\n')
      .replaceAll('+20ms', `+${start + 20}ms`),
  );
  // The replaced listener heard nothing, and the throwing one cost no log line. `begin` resets the
  // stage to "launch" without telling the listener.
  expect(stages).toEqual(['lock', 'ready']);
  expect(log.lastStage()).toBe('ready');
});

test('a long log is cut once per launch to its end, beginning with a whole line', () => {
  // A line has 99 characters but 197 bytes, so 200 lines make 39,400 bytes, above the limit of
  // 32,000. The last 16,000 characters hold 161 whole lines (15,939) and 61 characters of a cut
  // one, which are dropped.
  const line = `${'é'.repeat(98)}\n`;
  writeFileSync(path(), line.repeat(200));
  open().begin('v2');
  expect(read()).toBe(`${line.repeat(161)}[info] --- launch v2\n`);

  writeFileSync(path(), 'x'.repeat(32_000));
  open().begin('v3');
  expect(read()).toBe(`${'x'.repeat(32_000)}[info] --- launch v3\n`);

  // One byte over the limit trims. Without a line break there is no whole line to begin with, so
  // all 16,000 characters stay.
  writeFileSync(path(), 'x'.repeat(32_001));
  open().begin('v4');
  expect(read()).toBe(`${'x'.repeat(16_000)}[info] --- launch v4\n`);
});

test('an error becomes one short line that names nobody', () => {
  const nameless = Object.assign(new Error('gone'), { name: '' });
  expect(describeError(nameless)).toBe('Error: gone');
  expect(describeError('  a\tb  ')).toBe('NonError: a b');
  expect(describeError(new Error("EPERM: open 'C:\\Users\\Ann Lee\\x' for ann@example.org"))).toBe(
    "Error: EPERM: open 'C:\\Users\\~\\x' for [email]",
  );
  // "Error: " and the message make 307 characters before the cut.
  expect(describeError(new Error('x'.repeat(300)))).toHaveLength(240);
});
