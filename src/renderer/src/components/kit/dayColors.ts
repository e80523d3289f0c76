/** The colours of days, the same in every calendar. */
export const DAY_COLORS = {
  done: '#34d399',
  free: '#fbbf24',
  plan: '#a78bfa',
  /** Off each week. */
  regular: '#38bdf8',
  /** Off for once. */
  irregular: '#6366f1',
} as const;
