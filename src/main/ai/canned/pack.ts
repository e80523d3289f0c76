/** The fixed texts of one language, for when no AI answers. */
export interface CannedPack {
  /** Kind words. */
  encourage: readonly string[];
  /** The steps of any task, from the first to the last. */
  chunks: readonly string[];
  /** What stands for `{span}` in `reflect`, which looks back at yesterday or at the past week. */
  span: { day: string; week: string };
  /** With `{span}`, `{sessions}` and `{min}`. */
  reflect: string;
  summary: {
    noFocus: string;
    /** These two with `{today}` and `{avg}`. */
    strongDay: string;
    someFocus: string;
    /** With `{streak}`. */
    streak: string;
    /** With `{hour}`. */
    busiest: string;
    /** With `{week}`. */
    week: string;
  };
}
