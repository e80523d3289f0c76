import type { OverlayPayload } from '../shared/stream';

/** The latest picture from the core. */
export interface Picture extends OverlayPayload {
  /** When it came, on the page's own clock. */
  at: number;
  /** The pet celebrates what a viewer has done. */
  party: boolean;
}

const PARTY_MS = 3500;

/** A part that has not changed stays the same object, so that it is not drawn again every second. */
const kept = <T>(before: T | undefined, now: T): T =>
  before !== undefined && JSON.stringify(before) === JSON.stringify(now) ? before : now;

/**
 * Shows each picture of the core; null while the core cannot be reached. The browser goes on trying by itself, until it is
 * told that the address is no longer good. Answers the function that ends it.
 */
export function followPicture(token: string, show: (picture: Picture | null) => void): () => void {
  const events = new EventSource(`/overlay/events?k=${encodeURIComponent(token)}`);
  let last: Picture | undefined;
  let lost = false;
  let partyEnds: ReturnType<typeof setTimeout> | undefined;

  function endParty(): void {
    if (last) last = { ...last, party: false };
    if (last && !lost) show(last);
  }
  events.onmessage = ({ data }: MessageEvent<string>) => {
    let told: OverlayPayload;
    try {
      told = JSON.parse(data);
    } catch {
      return;
    }
    const [before, seq] = [last, told.react?.seq ?? 0];
    // Reactions from before the page was there are over.
    const isNews = before !== undefined && seq > 0 && seq !== (before.react?.seq ?? 0);
    if (isNews) {
      clearTimeout(partyEnds);
      partyEnds = setTimeout(endParty, PARTY_MS);
    }
    lost = false;
    last = {
      ...told,
      look: kept(before?.look, told.look),
      members: kept(before?.members, told.members),
      at: performance.now(),
      party: isNews || before?.party === true,
    };
    show(last);
  };
  events.onerror = () => {
    lost = true;
    show(null);
  };
  return () => {
    events.close();
    clearTimeout(partyEnds);
  };
}
