import { canned } from './en/canned';
import { core } from './en/core';

/** All that the core reads: its own texts, and the pet's words without an AI. */
export const coreTexts = { ...core, ...canned } as const;
