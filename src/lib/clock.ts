/** Minutes and seconds as a clock shows them: `0:05`, `62:05`. */
export function fmt(seconds: number): string {
  return `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
}
