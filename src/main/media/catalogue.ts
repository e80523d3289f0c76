import { rmSync } from 'node:fs';
import type { CatalogueAnswer } from '../../shared/media/read';
import type { CallService } from '../service/contract';
import type { MarkSession } from '../service/since';
import { attempt } from '../storage/files';
import { plainFile } from '../storage/plainFile';
import type { DataScope } from '../storage/scope';
import { failed } from './fileCache';

/** A catalogue of the service. The last good one is kept for each user, for when the service does not answer. */
export interface Catalogue<T> {
  get(): Promise<CatalogueAnswer<T>>;
  /** At sign-out, while the user's documents are still in use. */
  forget(): void;
}

export interface CatalogueParts {
  callService: CallService;
  markSession: MarkSession;
  scope: Pick<DataScope, 'resolve' | 'writeRefused'>;
}

interface Of<T> {
  file: string;
  path: string;
  /** Null for what is no catalogue. */
  read(value: unknown): T | null;
}

const TIMEOUT_MS = 15_000;
/** A page that waits any longer gets the catalogue that was kept. The new one is kept for the next time. */
const PATIENCE_MS = 3000;

export function createCatalogue<T>(
  { callService, markSession, scope }: CatalogueParts,
  { file, path, read }: Of<T>,
): Catalogue<T> {
  // As the service sent it: a later version of the program may know more of it.
  const kept = () => plainFile<unknown>(scope.resolve(file), (stored) => stored);

  async function ask(isTheirs: () => boolean): Promise<CatalogueAnswer<T>> {
    const outcome = await callService({ path, as: 'anybody', aside: true, timeoutMs: TIMEOUT_MS });
    let status = outcome.kind === 'answer' ? outcome.status : 0;
    if (outcome.kind === 'answer' && outcome.ok) {
      const data = read(outcome.body);
      if (data) {
        if (isTheirs() && !scope.writeRefused(scope.resolve(file))) kept().write(outcome.body);
        return { ok: true, data };
      }
      status = 502;
    }
    const before = isTheirs() && (status === 0 || status >= 500) ? read(kept().read()) : null;
    return before ? { ok: true, data: before, cached: status === 0 ? 'offline' : 'unavailable' } : failed(status);
  }

  return {
    async get() {
      const since = markSession();
      const isTheirs = () => since.sameToken() && since.sameUser();
      const answer = ask(isTheirs);
      let timer: ReturnType<typeof setTimeout> | undefined;
      const late = new Promise<void>((resolve) => {
        timer = setTimeout(resolve, PATIENCE_MS);
      });
      const first = await Promise.race([answer, late]);
      clearTimeout(timer);
      if (first) return first;
      const before = isTheirs() ? read(kept().read()) : null;
      return before ? { ok: true, data: before, cached: 'unavailable' } : answer;
    },
    forget: () => void attempt(() => rmSync(scope.resolve(file), { force: true })),
  };
}
