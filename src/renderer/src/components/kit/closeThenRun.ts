/** Lets a dialog fold away at once while what it asked for still runs. */
export async function closeThenRun<Result>(
  close: () => void,
  run: () => Promise<Result>,
  onDone: (result: Result) => unknown,
  onError: (error: unknown) => void,
): Promise<void> {
  close();
  try {
    await onDone(await run());
  } catch (error) {
    onError(error);
  }
}
