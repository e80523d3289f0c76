/** The small lamp: lit where people focus together now, or where a goal is reached. */
export const Lamp = ({ lit = true }: { lit?: boolean }) => (
  <svg className={`lamp ${lit ? 'is-lit' : ''}`} viewBox="0 0 20 26" aria-hidden="true">
    <path className="lamp-frame" d="M6.8 6.2a3.2 4.2 0 0 1 6.4 0" />
    <path className="lamp-roof" d="M7.4 5.4h5.2q.8 0 1.2.6l2.4 3.4H3.8l2.4-3.4q.4-.6 1.2-.6z" />
    <rect className="lamp-wood" x="4" y="9" width="12" height="13.5" rx="1.4" />
    <rect className="lamp-glass" x="5.5" y="9.8" width="9" height="12" rx="1.8" />
    <rect className="lamp-roof" x="3" y="21.6" width="14" height="3.4" rx="1.5" />
    {lit ? (
      <path d="M10 12.2q2.6 3.2 1.8 5.4a1.9 1.9 0 0 1-3.6 0q-.6-1.6 1.8-5.4z" fill="#fff" opacity=".85" />
    ) : (
      <path className="lamp-frame" d="M10 21.4v-2.6" />
    )}
  </svg>
);
