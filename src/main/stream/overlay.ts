import { randomBytes } from 'node:crypto';
import { streamOverlay as area } from '../../bridge/stream';
import { createTurns } from '../../lib/turns';
import { text, whole } from '../../shared/read';
import { OVERLAY_LAYOUTS, type OverlayPayload, type OverlayStatus, type ReactKind } from '../../shared/stream';
import type { HandlersOf } from '../bridge/serve';
import type { Language } from '../language';
import type { PomodoroEngine } from '../timer/engine';
import type { Windows } from '../windows/register';
import { type OverlayServer, type ServerFailure, startOverlayServer } from './overlayServer';
import type { Plan } from './plan';
import type { StreamPreferences } from './preferences';
import { buildPayload, EMPTY_ROOM_SCENE, type HeldScene, pickScene } from './scene';

/** The picture of pet, timer and room for streaming software. While it is off, there is no open port. */
export interface Overlay {
  /** Begins as the user left it; again once their settings can be read. */
  open(): void;
  react(kind: ReactKind): void;
  handlers: HandlersOf<typeof area>;
}

interface Parts {
  preferences: StreamPreferences;
  plan: Plan;
  engine: Pick<PomodoroEngine, 'snapshot' | 'onState'>;
  language: Pick<Language, 'mt' | 'getLang' | 'onLang'>;
  windows: Pick<Windows, 'tellMain'>;
  /** The folder of the built pages. */
  pages: string;
}

const OVERLAY_PORT = 27183;
const newOverlayToken = () => randomBytes(18).toString('base64url');

export function createOverlay({ preferences, plan, engine, language, windows, pages }: Parts): Overlay {
  let server: OverlayServer | null = null;
  let lastError: ServerFailure | null = null;
  let held: HeldScene = { look: null, room: null, crowd: EMPTY_ROOM_SCENE };
  let react: OverlayPayload['react'] = null;
  let endWatch = () => {};
  /** One start or stop after the other, so that no port stays open without an owner. */
  const inTurn = createTurns();

  let made: string | undefined;
  const isEnabled = () => preferences.read().overlayEnabled === true;
  const port = () => whole(preferences.read().overlayPort, 0, 65_535, OVERLAY_PORT);
  function token(): string {
    const saved = text(preferences.read().overlayToken);
    if (saved) return saved;
    made ??= newOverlayToken();
    // It would take the place of the one that streaming software has.
    if (preferences.isFound()) preferences.save({ overlayToken: made });
    return made;
  }
  const payload = () => buildPayload({ ...held, timer: engine.snapshot(), plan: plan.current(), react }, language);
  const push = () => server?.push();

  async function settle(): Promise<void> {
    if (isEnabled() === (server !== null)) return;
    if (server) {
      endWatch();
      const last = server;
      server = null;
      await last.stop();
      return;
    }
    try {
      server = await startOverlayServer({ port: port(), token, payload, pages });
      lastError = null;
      const ends = [engine.onState(push), plan.onChange(push), language.onLang(push)];
      endWatch = () => {
        for (const end of ends) end();
      };
    } catch (failure) {
      lastError = failure === 'in-use' ? failure : 'failed';
    }
  }
  /** Does what the preference says by then. */
  const follow = () => inTurn(settle).catch(() => undefined);

  function status(): OverlayStatus {
    const at = server?.port ?? port();
    const address = (layout: string) => `http://127.0.0.1:${at}/overlay?k=${token()}&layout=${layout}`;
    return {
      enabled: isEnabled(),
      running: server !== null,
      port: at,
      error: lastError,
      urls: Object.fromEntries(OVERLAY_LAYOUTS.map((layout) => [layout, address(layout)])) as OverlayStatus['urls'],
      viewers: server?.clients() ?? 0,
      plan: plan.current(),
    };
  }

  return {
    open() {
      if (isEnabled()) void follow();
    },
    react(kind) {
      react = { kind, seq: (react?.seq ?? 0) + 1 };
      push();
    },
    handlers: {
      status,
      async setEnabled([on]) {
        preferences.save({ overlayEnabled: on === true });
        windows.tellMain(area.onEnabled, on === true);
        await follow();
        return status();
      },
      newUrl() {
        preferences.save({ overlayToken: newOverlayToken() });
        push();
        return status();
      },
      setPlan([wanted]) {
        plan.set(wanted);
        return status();
      },
      scene([scene]) {
        held = pickScene(scene, preferences.read().groupStage);
        push();
      },
    },
  };
}
