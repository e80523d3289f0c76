/*
 * Opens and looks after the one window that holds the recovery page. show builds the HTML and
 * opens a window for it, or loads it into the one there is. A followed link goes through
 * recoveryActionOf to onAction, and a closing by the user goes to onDismissed. The variable shown
 * keeps the window and its kind together, and it is set and cleared along with the 'recovery'
 * entry of the register.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Shell, ShellWindow } from '../../shell/contract';
import type { Ending } from '../ending';
import type { Language } from '../language';
import type { Settings } from '../settings';
import type { StartupLog } from '../startup/log';
import { appIcon, isDark } from '../windows/appearance';
import { leastOn, PANEL_DEFAULT, PANEL_MINIMUM } from '../windows/geometry';
import { placePanel } from '../windows/place';
import type { Windows } from '../windows/register';
import { type RecoveryAction, type RecoveryKind, recoveryActionOf, recoveryGround, recoveryHtml } from './page';

export interface RecoveryWindowParts {
  shell: Pick<Shell, 'app' | 'build' | 'displays' | 'system' | 'windows'>;
  windows: Windows;
  settings: Settings;
  log: StartupLog;
  language: Pick<Language, 'getLang' | 'mt'>;
  ending: Pick<Ending, 'quitting' | 'markQuitting'>;
  onAction(action: RecoveryAction): void;
  /** The user closed the window. */
  onDismissed(kind: RecoveryKind): void;
}

/** A window of its own, without scripts and without the bridge: it works when nothing else does. */
export interface RecoveryWindow {
  /** The message it shows; undefined while there is no window. */
  readonly kind: RecoveryKind | undefined;
  show(kind: RecoveryKind): void;
  bringForward(): void;
  close(): void;
}

export function createRecoveryWindow(parts: RecoveryWindowParts): RecoveryWindow {
  const { shell, windows, settings, log, language, ending } = parts;
  let shown: { window: ShellWindow; kind: RecoveryKind } | undefined;
  let deaths = 0;

  function open(html: string, dark: boolean): ShellWindow {
    const saved = settings.getSettings().panelBounds;
    // A saved size below the panel's minimum is raised to it: 700 by 200 keeps its width and gets
    // the minimum height. size is spread after saved below, so the saved x and y stay while the
    // raised size wins.
    const size = {
      width: Math.max(saved?.width ?? PANEL_DEFAULT.width, PANEL_MINIMUM.width),
      height: Math.max(saved?.height ?? PANEL_DEFAULT.height, PANEL_MINIMUM.height),
    };
    const window = shell.windows.open({
      title: 'Tovrin',
      icon: appIcon(shell),
      look: 'plain',
      background: recoveryGround(dark),
      minimum: leastOn(shell.displays.all(), { width: 420, height: 520 }),
      bounds: placePanel({ ...saved, ...size }, { displays: shell.displays, log }),
      content: { html },
      inspector: !shell.build.packaged,
    });
    window.onReadyToShow(() => {
      window.show();
      window.focus();
    });
    window.page.onLeave((address) => {
      const action = recoveryActionOf(address);
      // Addresses that are no action are ignored, and so are clicks while the program quits.
      if (action && !ending.quitting) parts.onAction(action);
    });
    window.page.onGone(({ reason, exitCode }) => {
      if (ending.quitting || window.destroyed) return;
      log.note('error', `recovery page gone: ${reason} exit=${exitCode}`);
      // Counted over the whole run, not per window: the first death is met with a reload, the
      // second ends the program.
      deaths += 1;
      if (deaths === 1) return window.page.reload();
      // Marked before the exit, so that a window closing on the way out is not taken for the
      // user's doing.
      ending.markQuitting();
      shell.app.exit(1);
    });
    window.onClosed(() => {
      // After close() this window is no longer the shown one, so a closing by the program stops
      // here. For the user's, kind is taken out before forget clears it.
      if (shown?.window !== window) return;
      const { kind } = shown;
      forget();
      if (!ending.quitting) parts.onDismissed(kind);
    });
    return window;
  }

  function forget() {
    shown = undefined;
    windows.set('recovery', undefined);
  }

  return {
    get kind() {
      return shown?.kind;
    },
    show(kind) {
      if (ending.quitting) return;
      const dark = isDark(settings.getSettings().prefs, shell.system.dark());
      const html = recoveryHtml({ kind, dark, lang: language.getLang(), mt: language.mt, pet: readPet() });
      if (shown) {
        shown.kind = kind;
        shown.window.page.load(html);
        // A window that is not visible yet shows and focuses itself as soon as it is ready.
        if (shown.window.visible) shown.window.focus();
      } else {
        shown = { kind, window: open(html, dark) };
        windows.set('recovery', shown.window);
      }
    },
    bringForward() {
      if (!shown) return;
      if (shown.window.minimized) shown.window.restore();
      shown.window.show();
      shown.window.focus();
    },
    close() {
      const window = shown?.window;
      // Forgotten before it is destroyed, or onClosed would report a dismissal by the user.
      forget();
      window?.destroy();
    },
  };

  // A picture that cannot be read must not keep the explanation away; the page is then built
  // without one.
  function readPet(): Uint8Array | undefined {
    try {
      return readFileSync(join(shell.app.resources, 'recovery-pet.png'));
    } catch {
      return undefined;
    }
  }
}
