import { existsSync } from 'node:fs';
import { Notification } from 'electron';
import type { Notifications } from '../contract';

/** `icon` is the program's own, where the system does not show it by itself. */
export function createNotifications(icon: string): Notifications {
  // One that nobody holds is collected, and its clicks with it.
  const shown = new Set<Notification>();
  return {
    get supported() {
      return Notification.isSupported();
    },
    // A Mac asks at the first use, whatever for.
    prepare: () => void Notification.isSupported(),
    show({ title, body, silent, actions = [], onClick, onAction }) {
      const notification = new Notification({
        title,
        body,
        silent,
        actions: actions.map((text) => ({ type: 'button', text })),
        ...(process.platform !== 'darwin' && existsSync(icon) && { icon }),
      });
      shown.add(notification);
      notification.on('click', () => onClick?.());
      notification.on('action', ({ actionIndex }) => onAction?.(actionIndex));
      // One that only timed out waits in the system's list, where it can still be clicked.
      notification.on('close', ({ reason }) => {
        if (reason !== 'timedOut') shown.delete(notification);
      });
      notification.show();
      return {
        close() {
          // Of one that has timed out before, no event tells.
          shown.delete(notification);
          notification.close();
        },
      };
    },
  };
}
