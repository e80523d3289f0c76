/** A slow line takes 100 kB in a second. */
const BYTES_PER_MS = 100;

/** The milliseconds that so much needs on its way to the service, beside the time for the answer. */
export const travelMs = (bytes: number): number => Math.ceil(bytes / BYTES_PER_MS);
