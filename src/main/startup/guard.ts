export interface StartupGuardState {
  v: 1;
  startedAt: number;
  readyAt: number | null;
  cleanExit: boolean;
  gpuDeaths: number;
  noGpu: boolean;
  safe: boolean;
  relaunchedAt: number | null;
  pid: number | null;
}

export interface StartupGuard {
  begin(flags: { noGpu: boolean; safe: boolean; pid: number }): {
    prev: StartupGuardState | null;
    gpuOff: boolean;
    autoGpuOff: boolean;
    safe: boolean;
    autoSafe: boolean;
  };
  noteReady(): void;
  noteGpuDeath(): void;
  noteCleanExit(): void;
  markRelaunch(): void;
  mayRelaunch(): boolean;
  gpuDeaths(): number;
  state(): StartupGuardState;
}
