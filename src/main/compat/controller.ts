import { type ClientCompatView, clientCompat } from '../../bridge/clientCompat';
import { clamp } from '../../shared/read';
import { SITE } from '../../shared/site';
import type { TimerKind } from '../../shared/timer';
import type { PomodoroEngine } from '../timer/engine';
import type { Windows } from '../windows/register';
import { applyVerdict, type Verdict } from './verdict';

/**
 * The service's verdict on this version, and the update that it asks for.
 *
 *     idle ──▶ downloading ──▶ ready
 *                  ▲  │
 *                  │  ▼
 *                 failed ── served again ──▶ idle
 *
 * The dialog of an unsupported version waits only for the focus that was open when the block became known.
 */
export interface ClientCompat {
  get(): ClientCompatView;
  /** The service no longer serves this version. */
  blocked(): boolean;
  focusStartRefused(): boolean;
  report(verdict: Verdict): void;
  /** Downloads again what failed. */
  retry(): void;
  /** False when there is nothing ready to install. */
  installNow(): boolean;
  /** Installs the update, as soon as it is there, unless a focus is open then. */
  updateNow(): void;
}

export interface Downloader {
  /** True once the update is on the disk. */
  ensure(onProgress: (percent: number) => void): Promise<boolean>;
  /** Quits and installs; `failed` is called when that cannot be done. */
  install(failed: () => void): void;
}

interface Parts {
  engine: Pick<PomodoroEngine, 'snapshot' | 'onState'>;
  windows: Pick<Windows, 'tellAll'>;
  downloader: Downloader;
}

const INITIAL_VIEW: ClientCompatView = {
  status: 'ok',
  updateBy: null,
  latest: null,
  minimum: null,
  downloadUrl: `${SITE}/download`,
  note: null,
  phase: 'none',
  download: 'idle',
  percent: null,
};

export function createClientCompat({ engine, windows, downloader }: Parts): ClientCompat {
  let view = INITIAL_VIEW;
  let attempts = 0;
  let installWhenReady = false;
  /** A focus was open when the block became known, and still is. */
  let held = false;

  /** A focus is running or paused. */
  const focusOpen = (): boolean => engine.snapshot().kind === 'focus';
  const blocked = (): boolean => view.status === 'unsupported';

  function phase(): ClientCompatView['phase'] {
    if (!blocked()) return 'none';
    held &&= focusOpen();
    if (held) return 'waiting';
    return view.download === 'idle' ? 'downloading' : view.download;
  }

  const get = (): ClientCompatView => ({ ...view, phase: phase() });
  const tell = (): void => windows.tellAll(clientCompat.onChange, get());

  let kind: TimerKind | null = null;
  engine.onState((state) => {
    if (state.kind === kind) return;
    kind = state.kind;
    tell();
  });

  function change(changes: Partial<ClientCompatView>): void {
    view = { ...view, ...changes };
    tell();
  }

  async function startDownload(): Promise<void> {
    attempts += 1;
    const attempt = attempts;
    change({ download: 'downloading', percent: null });
    const done = await downloader
      .ensure((progress) => {
        const percent = clamp(Math.round(progress), 0, 100);
        if (attempt === attempts && view.download === 'downloading' && percent !== view.percent) change({ percent });
      })
      .catch(() => false);
    if (attempt !== attempts) return;
    change(done ? { download: 'ready', percent: 100 } : { download: 'failed', percent: null });
    if (!done) installWhenReady = false;
    else if (installWhenReady) installIfAllowed();
  }

  const install = (): void => downloader.install(() => change({ download: 'failed', percent: null }));

  function installIfAllowed(): void {
    installWhenReady = false;
    if (!focusOpen()) install();
  }

  return {
    get,
    blocked,
    focusStartRefused: () => blocked() && phase() !== 'waiting',
    report(verdict) {
      const before = JSON.stringify(get());
      const wasBlocked = blocked();
      view = applyVerdict(view, verdict);
      if (blocked() && !wasBlocked) held = focusOpen();
      if (!blocked() && wasBlocked) {
        held = false;
        if (view.download === 'failed') view = { ...view, download: 'idle', percent: null };
      }
      if (blocked() && (view.download === 'idle' || view.download === 'failed')) void startDownload();
      else if (JSON.stringify(get()) !== before) tell();
    },
    retry() {
      if (view.download === 'failed') void startDownload();
    },
    installNow() {
      if (phase() !== 'ready') return false;
      install();
      return true;
    },
    updateNow() {
      installWhenReady = true;
      if (view.download === 'ready') installIfAllowed();
      else if (view.download !== 'downloading') void startDownload();
    },
  };
}
