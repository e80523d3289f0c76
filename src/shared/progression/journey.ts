/** The journey: 11 titles of ten ranks each, one overall level after the other. */

export const TIER_COUNT = 11;
export const SUBLEVELS = 10;

const ROMAN = ['', 'I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X'];

/** Ranks are written in Roman numerals; those of the last title, which has no end, in digits from 11 on. */
export const roman = (n: number): string => ROMAN[n] ?? String(n);
