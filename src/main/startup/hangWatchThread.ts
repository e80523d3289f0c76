import { appendFileSync, rmSync, writeFileSync } from 'node:fs';
import { parentPort, workerData } from 'node:worker_threads';
import { record } from '../../shared/read';
import { type Level, logLine } from '../logs';
import { attempt } from '../storage/files';
import type { PreparedReport, WatchData } from './hangWatch';
import { look, type Silence } from './silence';

const { heart, logFile, stuckFile, ...thresholds } = workerData as WatchData;

let stage = 'launch';
let held = false;
let report: PreparedReport | null = null;

parentPort?.on('message', (message: unknown) => {
  const news = record(message);
  if (typeof news.stage === 'string') stage = news.stage.slice(0, 80);
  if (typeof news.hold === 'boolean') held = news.hold;
  if (news.report !== undefined) report = news.report as PreparedReport | null;
});

const now = Date.now();
let silence: Silence = { beat: Atomics.load(heart, 0), since: now, lookedAt: now, logged: false, reported: false };

setInterval(() => {
  const at = Date.now();
  const { since } = silence;
  const silentMs = at - since;
  const seconds = Math.round(silentMs / 1_000);
  const { next, found } = look(
    silence,
    { at, beat: Atomics.load(heart, 0), held, reportable: report !== null },
    thresholds,
  );
  silence = next;

  for (const finding of found) {
    if (finding === 'silent') {
      log('error', `main process not responding for ${seconds}s, at stage "${stage}"`);
      attempt(() => writeFileSync(stuckFile, JSON.stringify({ pid: process.pid, since, stage })));
    } else if (finding === 'responding') {
      log('info', `main process responding again after ${seconds}s`);
      attempt(() => rmSync(stuckFile, { force: true }));
    } else if (report) {
      void send(report, silentMs);
    }
  }
}, 1_000);

const log = (level: Level, message: string) => attempt(() => appendFileSync(logFile, logLine(level, message)));

async function send({ address, headers, body }: PreparedReport, silentMs: number): Promise<void> {
  try {
    const crash = record(JSON.parse(body));
    const context = { ...record(crash.context), kind: 'main-unresponsive', stage, silentMs };
    await fetch(address, {
      method: 'POST',
      headers,
      body: JSON.stringify({ ...crash, context }),
      signal: AbortSignal.timeout(8_000),
    });
  } catch {
    // one report per run, arrived or not
  }
}
