import { useCallback, useRef, useState } from 'react';
import { today } from '../../../../shared/days';
import type { PlanValidation } from '../../../../shared/plan/check';
import { pasteTooLargeText, planTextBytes, readPlanText } from '../../../../shared/plan/extract';
import { PLAN_FILE_MAX_BYTES, type PlanLibrary } from '../../../../shared/plan/format';
import type { PlanIssue } from '../../../../shared/plan/read';
import type { Json } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { describePickedFile, pickPlanFile } from './files';
import { type OpenLibrary, openLibrary, PlanRefusal } from './library';

export type PlanSource = { kind: 'paste' } | { kind: 'file'; name: string };

/** Where an import stands, up to a plan without faults. */
export type RunStage =
  | { kind: 'idle' }
  | { kind: 'busy'; via: PlanSource['kind'] }
  /** One thing to say. */
  | { kind: 'note'; text: string }
  | { kind: 'errors'; errors: readonly PlanIssue[]; warnings: readonly PlanIssue[] };

export interface SoundPlan {
  source: PlanSource;
  /** The document. */
  parsed: Json;
  result: PlanValidation & { ok: true };
  /** The library it was checked against … */
  live: PlanLibrary;
  /** … and where that comes from. */
  library: OpenLibrary;
}

/** The sentence for what has kept a plan from being read or written. */
export const planRefusalText = (error: unknown, otherwise: 'plan.import.unexpected' | 'plan.import.failed'): string =>
  useTovrin.getState().t(error instanceof PlanRefusal ? error.key : otherwise);

/**
 * Takes a plan in, from a text or a file, and tells its faults. The page decides how a sound one goes on.
 *
 *     idle ─▶ busy ─▶ note │ errors │ whatever `follow` answers
 */
export function useImportRun<Next extends { kind: string }>(
  follow: (plan: SoundPlan) => Next | RunStage | Promise<Next | RunStage>,
) {
  const [stage, setStage] = useState<Next | RunStage>({ kind: 'idle' });
  const [pasted, setPasted] = useState('');
  const running = useRef(false);
  /** The stage as it is, also for code that has waited for something. */
  const now = useRef(stage);
  const put = useCallback((next: Next | RunStage) => {
    now.current = next;
    setStage(next);
  }, []);

  async function run(via: PlanSource['kind'], work: (library: OpenLibrary) => Promise<Next | RunStage>) {
    if (running.current) return;
    running.current = true;
    const library = openLibrary();
    put({ kind: 'busy', via });
    // The button says so before the work holds the page.
    await new Promise((resolve) => setTimeout(resolve));
    put(
      await work(library).catch(
        (error) => ({ kind: 'note', text: planRefusalText(error, 'plan.import.unexpected') }) as const,
      ),
    );
    running.current = false;
  }

  async function ingest(raw: string, source: PlanSource, library: OpenLibrary): Promise<Next | RunStage> {
    await library.load();
    const live = library.read();
    const { t, tz } = useTovrin.getState();
    const read = readPlanText(raw, source.kind, { live, today: today(tz), t });
    return read.kind === 'ok' ? follow({ ...read, source, live, library }) : read;
  }

  const tooLarge = (size: number): RunStage => {
    setPasted('');
    return { kind: 'note', text: pasteTooLargeText(useTovrin.getState().t, size) };
  };

  return {
    stage,
    now,
    put,
    pasted,
    /** Answers whether the text was taken. */
    paste(text: string): boolean {
      const fits = text.length <= PLAN_FILE_MAX_BYTES;
      if (fits) setPasted(text);
      else put(tooLarge(text.length));
      return fits;
    },
    importPasted: () =>
      run('paste', async (library) => {
        const size = planTextBytes(pasted);
        return size > PLAN_FILE_MAX_BYTES ? tooLarge(size) : ingest(pasted, { kind: 'paste' }, library);
      }),
    chooseFile: () =>
      run('file', async (library) => {
        const file = describePickedFile(await pickPlanFile(), useTovrin.getState().t);
        if (file.kind === 'cancelled') return { kind: 'idle' };
        return file.kind === 'note' ? file : ingest(file.raw, { kind: 'file', name: file.name }, library);
      }),
  };
}
