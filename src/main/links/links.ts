import { deepLink as area } from '../../bridge/deepLink';
import { type DeepLink, parseDeepLink } from '../../shared/links';
import { text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { Settings } from '../settings';
import type { MainWindow } from '../windows/mainWindow';
import type { Windows } from '../windows/register';

/** The program's own links, held until a page asks for them: they may come before there is one. */
export interface Links {
  take(address: string): void;
  /** Takes the first link among the arguments of a launch; without one, the invitation of who is still to be welcomed. */
  takeFrom(args: readonly string[]): void;
  handlers: HandlersOf<typeof area>;
}

type Invitation = Extract<DeepLink, { kind: 'group-invite' }>;

interface Parts {
  settings: Pick<Settings, 'getSettings' | 'saveSettings'>;
  windows: Pick<Windows, 'get' | 'tellMain'>;
  main: Pick<MainWindow, 'bringForward'>;
}

/** Nobody expects a page to open long after the click. */
const PAGE_LINK_MS = 600_000;

export function createLinks({ settings, windows, main }: Parts): Links {
  /** Outlasts the program: who is invited may still have to be welcomed, and to sign up. */
  function invitation(): Invitation | null {
    const code = text(settings.getSettings().prefs.groupInvite);
    return code ? { kind: 'group-invite', code } : null;
  }
  const keepInvitation = (groupInvite?: string) =>
    settings.saveSettings({ prefs: { ...settings.getSettings().prefs, groupInvite } });
  const untilWelcomed = () => (settings.getSettings().prefs.onboarded === false ? invitation() : null);
  let page: { link: DeepLink; at: number } | null = null;

  function hold(link: DeepLink | null): void {
    if (!link) return;
    if (link.kind === 'group-invite') {
      keepInvitation(link.code);
      windows.tellMain(area.onArrived, link);
    }
    page = { link, at: Date.now() };
    if (!windows.get('main')) return;
    main.bringForward();
    windows.tellMain(area.onNav, link);
  }

  return {
    take: (address) => hold(parseDeepLink(address)),
    takeFrom: (args) => hold(args.map(parseDeepLink).find((link) => link !== null) ?? untilWelcomed()),
    handlers: {
      peek: invitation,
      clear([code]) {
        if (invitation()?.code === code) keepInvitation();
        return true;
      },
      peekNav() {
        // An invitation may have to wait for the welcome, however long that takes.
        if (page?.link.kind === 'devices' && Date.now() - page.at > PAGE_LINK_MS) page = null;
        return page?.link ?? null;
      },
      clearNav([kind]) {
        if (page?.link.kind === kind) page = null;
        return true;
      },
    },
  };
}
