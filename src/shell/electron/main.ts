import { join } from 'node:path';
import { startCore } from '../../main/core';
import { createShell } from './shell';

// The system is not ready before this module has run to its end: until then the core can still decide about graphics.
await startCore(await createShell(), {
  hangWatch: join(import.meta.dirname, 'hangWatch.js'),
  texts: join(import.meta.dirname, 'texts'),
});
