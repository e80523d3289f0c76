/*
 * Runs the downloader against fake update clients and checks its answer, the progress that it
 * passes on and the lines in `update.log`. Each case calls `ensure` twice to show whether a second
 * request starts over.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { temporaryFolder } from '../../../test/support/storage';
import type { Updates } from '../../shell/contract';
import { createLogs } from '../logs';
import { createDownloader } from './downloader';

/** An update client that finds this version, or fails. */
const client = (found: string | null, failure?: Error) =>
  ({
    check: async () => found && { version: found },
    async download(onProgress: (percent: number) => void) {
      // `NaN` stands for a percentage that cannot be used; only the 10 may reach the caller.
      for (const percent of [10, Number.NaN]) onProgress(percent);
      if (failure) throw failure;
    },
  }) as Updates;

test.each<[string, Updates | null, boolean, string]>([
  ['nothing can update', null, false, 'updater inactive (unpackaged build)'],
  ['there is nothing newer', client(null), false, 'no newer version on the feed'],
  ['the download breaks off', client('2.0', new Error('disk full')), false, 'download failed: disk full'],
  ['all goes well', client('2.0'), true, 'downloaded'],
])('when %s, the log says so', async (_, updates, done, line) => {
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  const progress: number[] = [];
  const { ensure } = createDownloader({
    updates,
    build: { appStore: false },
    // This stays false, so the second call can know of a finished download only from the
    // downloader itself.
    isDownloaded: () => false,
    installUpdate() {},
    logs: createLogs({ dataFolder }),
  });
  expect(await ensure((percent) => progress.push(percent))).toBe(done);
  expect(await ensure(() => {})).toBe(done);
  const lines = readFileSync(join(dataFolder, 'update.log'), 'utf8').trim().split('\n');
  // An update that is on the disk is not looked for again.
  expect(lines).toHaveLength(done ? 2 : 4);
  // The parentheses in the first case would otherwise form a group in the pattern and not match
  // the text.
  expect(lines[1]).toMatch(new RegExp(`\\[info\\] \\[forced\\] ${line.replace(/[()]/g, '\\$&')}$`));
  // The download that breaks off reports its 10 before it fails; without a client or a newer
  // version nothing is downloaded.
  expect(progress).toEqual(updates && line !== 'no newer version on the feed' ? [10] : []);
});
