import { app, dialog } from 'electron';
import { productName } from '../../../package.json';
import { startCore } from '../../main/core';
import { headless } from './run';
import { createShell } from './shell';

// The system is not ready before this module has run to its end: until then the core can still decide about graphics.
try {
  await startCore(await createShell());
} catch (error) {
  // Left running without a window, the program would take every later launch for itself.
  console.error(error);
  if (!headless)
    dialog.showErrorBox(productName, error instanceof Error ? (error.stack ?? error.message) : String(error));
  app.exit(1);
}
