/** Flags that the program passes to itself when it starts again after trouble. */
export const SAFE_START = '--tovrin-safe-start';
export const NO_GPU = '--tovrin-no-gpu';
/** The page is told that the program closed unexpectedly and came back. */
export const RECOVERED = '--tovrin-recovered';

const OURS: readonly string[] = [SAFE_START, NO_GPU, RECOVERED];

export interface StartFlags {
  safe: boolean;
  noGpu: boolean;
  recovered: boolean;
}

export const startFlags = (args: readonly string[]): StartFlags => ({
  safe: args.includes(SAFE_START),
  noGpu: args.includes(NO_GPU),
  recovered: args.includes(RECOVERED),
});

/** This launch's arguments for the next one: its flags are chosen anew, and a link is not opened twice. */
export function relaunchArgs(args: readonly string[], wanted: readonly string[]): string[] {
  const foreign = args.filter((arg) => !OURS.includes(arg) && !/^tovrin:\/\//i.test(arg));
  return [...foreign, ...new Set(wanted.filter((flag) => OURS.includes(flag)))];
}
