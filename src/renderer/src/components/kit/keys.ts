import type { KeyboardEvent } from 'react';

/** The Enter that ends a text composition is none. */
export const isEnter = ({ key, nativeEvent }: KeyboardEvent): boolean => key === 'Enter' && !nativeEvent.isComposing;
