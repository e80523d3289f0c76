import { system } from '../../bridge/system';
import type { Power } from '../../shell/contract';
import type { Windows } from '../windows/register';

interface PowerParts {
  power: Power;
  windows: Pick<Windows, 'tellMain'>;
  timer: { suspend(): void; wake(): void };
}

/** The time asleep does not count. An unlocked screen is news for the page alone: the computer may have been awake. */
export function followPower({ power, windows, timer }: PowerParts): void {
  power.onSuspend(() => timer.suspend());
  power.onResume(() => {
    windows.tellMain(system.onResume);
    windows.tellMain(system.onWake, 'resume');
    timer.wake();
  });
  power.onUnlock(() => {
    windows.tellMain(system.onResume);
    windows.tellMain(system.onWake, 'unlock');
  });
}
