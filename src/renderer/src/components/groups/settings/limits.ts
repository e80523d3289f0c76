/** A limit of an invitation link as it is typed: nothing follows the service's, 0 is none. */
export const ownDraft = (value: number | undefined): string => String(value ?? '');

export const ownValue = (text: string): number | null =>
  text.trim() === '' ? null : Math.max(0, Number.parseInt(text, 10) || 0);
