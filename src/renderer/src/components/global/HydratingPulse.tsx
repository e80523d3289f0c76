import { useState } from 'react';

const BEAT_MS = 1000;

/** Something is coming: seen while the page has no data yet. Where one follows another, it goes on beating. */
export function HydratingPulse() {
  const [since] = useState(() => performance.now() % BEAT_MS);
  return (
    <div className="pointer-events-none fixed inset-0 grid place-items-center">
      <span className="size-3 animate-ping rounded-full bg-white/60" style={{ animationDelay: `${-since}ms` }} />
    </div>
  );
}
