/** While one call is under way, another waits for its end and does nothing itself. */
export function oneAtATime<Args extends unknown[], Answer>(
  run: (...args: Args) => Promise<Answer>,
): (...args: Args) => Promise<Answer | undefined> {
  let running: Promise<Answer> | undefined;
  return async (...args) => {
    if (running) {
      await running.catch(() => undefined);
      return undefined;
    }
    running = run(...args);
    try {
      return await running;
    } finally {
      running = undefined;
    }
  };
}
