/** Hours that are typed for so many minutes; no text for none. With two decimals `minutesTyped` finds the very minutes again. */
export const hoursDraft = (minutes: number): string =>
  minutes > 0 ? String(Math.round((minutes / 60) * 100) / 100) : '';

/** Hours as they can be typed: with one point, which in many languages is a comma. */
export function typedHours(typed: string): string {
  const [whole = '', ...rest] = typed
    .replaceAll(',', '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return (rest.length > 0 ? `${whole}.${rest.join('')}` : whole).slice(0, 6);
}

/** Null without a number. */
export const minutesTyped = (hours: string): number | null =>
  /\d/.test(hours) ? Math.round(Number(hours) * 60) : null;
