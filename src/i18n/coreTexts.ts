import { canned } from './en/canned';
import { core } from './en/core';

/** All that the core reads: what it shows itself, and what the pet says without an AI. */
export const coreTexts = { ...core, ...canned } as const;
