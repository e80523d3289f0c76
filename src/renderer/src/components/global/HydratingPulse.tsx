/** Something is coming: seen while the page has no data yet. */
export const HydratingPulse = () => (
  <div className="pointer-events-none fixed inset-0 grid place-items-center">
    <span className="size-3 animate-ping rounded-full bg-white/60" />
  </div>
);
