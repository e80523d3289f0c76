/*
 * Keeps the chosen number of gallery columns in React state and in the kept store, so the choice
 * outlasts the page.
 */
import { useState } from 'react';
import { keep, readKept } from '../../../store/kept';

export const GALLERY_COLS = [2, 3, 4] as const;
export type Columns = (typeof GALLERY_COLS)[number];

const KEY = 'tovrin.constellation.galleryCols';

/**
 * Compared as text: nothing kept, or anything but '2', '3' or '4', gives 3.
 */
const readGalleryCols = (): Columns => GALLERY_COLS.find((count) => `${count}` === readKept(KEY)) ?? 3;

/** How many nights hang beside each other, on this device. */
export function useColumns(): readonly [Columns, (count: Columns) => void] {
  const [cols, setCols] = useState(readGalleryCols);
  const choose = (count: Columns) => {
    keep(KEY, `${count}`);
    setCols(count);
  };
  return [cols, choose];
}
