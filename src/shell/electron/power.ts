import { app, powerMonitor } from 'electron';
import { listeners } from '../../lib/listeners';
import type { Power } from '../contract';

export function createPower(): Power {
  const on = { suspend: listeners(), resume: listeners(), unlock: listeners(), shutdown: listeners() };
  powerMonitor.on('suspend', on.suspend.call);
  powerMonitor.on('resume', on.resume.call);
  powerMonitor.on('unlock-screen', on.unlock.call);

  const end = () => {
    on.shutdown.call();
    app.quit();
  };
  powerMonitor.on('shutdown', end);
  // Windows tells the windows instead.
  app.on('browser-window-created', (_event, window) => window.on('session-end', end));
  // Electron installs handlers of its own while it starts; these take their place and stay for a second signal.
  void app.whenReady().then(() => {
    for (const signal of ['SIGTERM', 'SIGINT', 'SIGHUP'] as const) process.on(signal, end);
  });

  return {
    onSuspend: on.suspend.add,
    onResume: on.resume.add,
    onUnlock: on.unlock.add,
    onShutdown: on.shutdown.add,
  };
}
