/** As the hours, minutes and seconds of a clock are written: `05`. */
export const two = (count: number): string => String(count).padStart(2, '0');

/** Minutes and seconds as a clock shows them: `0:05`, `62:05`. */
export function fmt(seconds: number): string {
  return `${Math.floor(seconds / 60)}:${two(Math.floor(seconds % 60))}`;
}
