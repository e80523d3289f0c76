import { core } from './core';
import { focus } from './focus';
import { start } from './start';

export const en = { ...core, ...focus, ...start } as const;
