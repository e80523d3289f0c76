import { core } from './core';
import { focus } from './focus';
import { start } from './start';
import { windows } from './windows';

export const en = { ...core, ...focus, ...start, ...windows } as const;
