import { rmSync } from 'node:fs';
import type { fun as area } from '../../bridge/ai';
import type { FunContext, FunReaction } from '../../shared/ai/cards';
import { finite, isRecord, type Json, list, record, text, texts } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import { distillTaste } from '../progression/taste';
import type { CallService, ServiceCall } from '../service/contract';
import type { MarkSession } from '../service/since';
import type { OpenDocument } from '../storage/document';
import { attempt } from '../storage/files';
import { plainFile } from '../storage/plainFile';
import type { DataScope } from '../storage/scope';
import { TIMEOUT_MS } from './hosted';

/** Answered cards beyond these are forgotten here; the service remembers more. */
const RETENTION_CAP = 400;
const RECENT = 30;

interface Parts {
  openDocument: OpenDocument;
  scope: DataScope;
  callService: CallService;
  markSession: MarkSession;
}

/**
 * The pet's playful cards: how the user has taken them, so that the next one lands, and the one that still waits for its
 * answer. Both belong to the user; an account's history is the service's, and this device's where that cannot be had.
 */
export function funHandlers({ openDocument, scope, callService, markSession }: Parts): HandlersOf<typeof area> {
  const history = openDocument({
    file: 'tovrin-fun-history.json',
    scoped: true,
    empty: (): FunReaction[] => [],
    clean: (stored) => list(stored, readReaction),
  });
  const pendingPath = () => scope.resolve('tovrin-fun-pending.json');
  const pendingFile = () =>
    plainFile(pendingPath(), (stored) => {
      const { bubble, shownAt } = record(stored);
      return isRecord(bubble) ? { bubble, shownAt: finite(shownAt, 0) } : null;
    });

  async function ask(call: Omit<ServiceCall, 'timeoutMs'>): Promise<Json | null> {
    const outcome = await callService({ ...call, timeoutMs: TIMEOUT_MS, aside: true });
    return outcome.kind === 'answer' && outcome.ok ? record(outcome.body) : null;
  }

  /** The answer from the account's history; null where this device's own counts. */
  async function askOwn(call: Omit<ServiceCall, 'timeoutMs'>): Promise<Json | null> {
    const since = markSession();
    const said = since.ownDocuments() ? await ask(call) : null;
    return since.sameUser() ? said : null;
  }

  function localContext(): FunContext {
    const reactions = history.read();
    return { recent: reactions.slice(-RECENT).map(({ statement }) => statement), taste: distillTaste(reactions) };
  }

  return {
    record([reaction]) {
      const read = readReaction(reaction);
      if (!read) return;
      history.change((reactions) => [...reactions, read].slice(-RETENTION_CAP));
      void askOwn({ path: '/api/ai/fun/record', body: record(reaction) });
    },
    report: async ([report]) =>
      (await ask({ path: '/api/ai/fun/report', body: record(report), as: 'anybody' })) !== null,
    async getContext() {
      const said = await askOwn({ path: '/api/ai/fun/context' });
      return said ? { recent: texts(said.recent), taste: text(said.taste) } : localContext();
    },
    async all() {
      const said = await askOwn({ path: '/api/ai/fun/all' });
      return said ? list(said.reactions, readReaction) : history.read().toReversed();
    },

    getPending: () => pendingFile().read(),
    setPending([pending]) {
      const { bubble, shownAt } = record(pending);
      if (isRecord(bubble) && !scope.writeRefused(pendingPath()))
        pendingFile().write({ bubble, shownAt: finite(shownAt, 0) });
    },
    clearPending() {
      if (!scope.writeRefused(pendingPath())) attempt(() => rmSync(pendingPath(), { force: true }));
    },
  };
}

function readReaction(entry: unknown): FunReaction | undefined {
  const { id, ts, statement, face, options, chosen } = record(entry);
  if (!text(statement)) return undefined;
  return {
    ...record(entry),
    id: text(id),
    ts: finite(ts, 0),
    statement: text(statement),
    face: text(face),
    options: texts(options),
    chosen: text(chosen),
  };
}
