/** Three letters that rise from the head of a sleepy pet, one after the other, each larger than the one before. */
const LETTERS = [
  { size: 1, left: 0, bottom: 0, delay: 0 },
  { size: 1.35, left: 0.85, bottom: 0.7, delay: 0.8 },
  { size: 1.8, left: 1.85, bottom: 1.6, delay: 1.6 },
];

export function SleepyZzz({ size = 240 }: { size?: number | 'fill' }) {
  const base = size === 'fill' ? 20 : Math.max(11, 0.085 * size);
  return (
    <span className="pet-zzz" style={{ fontSize: base }} aria-hidden="true">
      {LETTERS.map(({ size, left, bottom, delay }) => (
        <span
          key={size}
          style={{ fontSize: `${size}em`, left: `${left}em`, bottom: `${bottom}em`, animationDelay: `${delay}s` }}
        >
          z
        </span>
      ))}
    </span>
  );
}
