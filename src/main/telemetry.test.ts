import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { temporaryFolder } from '../../test/support/storage';
import { stopTime } from '../../test/support/time';
import type { CallService, Outcome } from './service/contract';
import { createTelemetry } from './telemetry';

const MINUTES = 60_000;

let folder: ReturnType<typeof temporaryFolder>;
const callService = vi.fn<CallService>();
const answered = (status: number): Outcome => ({
  kind: 'answer',
  ok: status < 300,
  status,
  body: undefined,
  headers: new Headers(),
});

beforeEach(() => {
  folder = temporaryFolder();
  stopTime('2026-03-04T23:30:00Z');
  callService.mockReset().mockResolvedValue(answered(204));
});
afterEach(() => {
  vi.useRealTimers();
  folder.remove();
});

const start = (build: { packaged: boolean; platform: 'darwin' | 'win32' | 'linux' }) =>
  createTelemetry({ app: folder, build, callService });
const file = (): string => join(folder.dataFolder, 'telemetry.json');
const stored = () => JSON.parse(readFileSync(file(), 'utf8'));

test('an installation keeps its name, and gets a new one only when it has none', () => {
  const id = start({ packaged: false, platform: 'linux' }).installId();
  expect(id).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  expect(start({ packaged: true, platform: 'win32' }).installId()).toBe(id);
  for (const damaged of ['{"installId":"","lastSentDay":"2026-03-04"}', '{"installId":', '[]']) {
    writeFileSync(file(), damaged);
    const next = start({ packaged: true, platform: 'win32' }).installId();
    expect(next).not.toBe(id);
    expect(stored()).toEqual({ installId: next });
  }
});

test('the opening is told once per day in UTC, and again until the service took it', async () => {
  const telemetry = start({ packaged: true, platform: 'darwin' });
  const silence: Outcome = { kind: 'no-answer', why: 'offline', sent: false, status: null, error: null };
  callService.mockResolvedValueOnce(answered(503)).mockResolvedValueOnce(silence);
  telemetry.startTelemetry();
  telemetry.startTelemetry();
  await vi.advanceTimersByTimeAsync(0);
  expect(callService).toHaveBeenCalledTimes(2);
  expect(stored()).toEqual({ installId: telemetry.installId() });

  await vi.advanceTimersByTimeAsync(20 * MINUTES);
  expect(callService).toHaveBeenCalledTimes(3);
  expect(callService).toHaveBeenLastCalledWith({
    path: '/api/telemetry/open',
    body: { install_id: telemetry.installId(), platform: 'mac' },
    as: 'nobody',
    timeoutMs: 10_000,
  });
  expect(stored().lastSentDay).toBe('2026-03-04');

  await telemetry.ping();
  expect(callService).toHaveBeenCalledTimes(3);
  await vi.advanceTimersByTimeAsync(24 * 60 * MINUTES);
  expect(callService).toHaveBeenCalledTimes(4);
  expect(stored().lastSentDay).toBe('2026-03-05');
});

test('nothing is told while developing, or on Linux', async () => {
  await start({ packaged: false, platform: 'darwin' }).ping();
  await start({ packaged: true, platform: 'linux' }).ping();
  expect(callService).not.toHaveBeenCalled();
});
