const EVERY_MS = 60_000;

/**
 * Days and alarms follow a user who travels: the engine finds out the system's time zone once, and anew only when this
 * variable changes. One that is set decides itself.
 */
export function lookAtTimeZone(): void {
  if (process.env.TZ === undefined) delete process.env.TZ;
}

export function followTimeZone(): void {
  setInterval(lookAtTimeZone, EVERY_MS).unref();
}
