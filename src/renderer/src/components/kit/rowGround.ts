import { createContext, useContext } from 'react';
import type { RowGrounds } from '../../../../lib/color/wash';

/** The grounds of the row that something is drawn in, for pieces that solve their colours on them. */
export const RowGroundContext = createContext<RowGrounds | null>(null);

export const useRowGround = (): RowGrounds | null => useContext(RowGroundContext);
