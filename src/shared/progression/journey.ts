const ROMAN = ['', 'I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X'];

/** Ranks of a title are written so. Those of the last title have no end: from 11 on they are plain numbers. */
export const roman = (n: number): string => ROMAN[n] ?? String(n);
