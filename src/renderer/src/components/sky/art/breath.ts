const PER_SECOND = 10;

const breaths = new Map<number, string>();

/**
 * A soft breath, there and back, that moves ten times a second. All lights of a sky take their steps at the same moment, so
 * that the window is put together ten times a second and not sixty; a step is too small to see.
 */
export function breath(seconds: number): string {
  const known = breaths.get(seconds);
  if (known) return known;
  const count = Math.round(seconds * PER_SECOND);
  const part = (step: number) => +((100 * step) / count).toFixed(3);
  const steps = Array.from({ length: count }, (_, step) => {
    const height = (1 - Math.cos((2 * Math.PI * (step + 0.5)) / count)) / 2;
    return `${height.toFixed(3)} ${part(step)}% ${part(step + 1)}%`;
  });
  const curve = `linear(${steps})`;
  breaths.set(seconds, curve);
  return curve;
}
