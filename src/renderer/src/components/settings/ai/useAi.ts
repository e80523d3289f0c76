import { useEffect, useRef, useState } from 'react';
import type { AiSettings, AiStatus } from '../../../../../shared/ai/settings';
import { useTovrin } from '../../../store/index';
import type { ScopeTicket } from '../../../sync/scope';

interface Known {
  settings: AiSettings;
  status: AiStatus;
}

export interface Ai extends Known {
  /** The status is of the mode and the provider that are shown: after a change it comes a moment later. */
  isSettled: boolean;
  /** The user changes this. It shows at once, and is kept as far as it is fit for others. */
  change(patch: Partial<AiSettings>, ticket?: ScopeTicket): void;
  /** Shows what is still being typed or turned, whatever the core knows, until it is read anew. */
  show(patch: Partial<AiSettings>): void;
  /** Takes up what a question about a key was answered with. */
  setStatus(status: AiStatus): void;
}

/**
 * The settings of the AI, as the user has them on the screen. Null until they are read, and then `failed` says if they
 * were not.
 */
export function useAi() {
  const signedIn = useTovrin((state) => state.account?.signedIn);
  const reset = useTovrin((state) => state.aiPrefsReset);
  const [known, setKnown] = useState<Known | null>(null);
  const [ahead, setAhead] = useState<Partial<AiSettings>>({});
  const [failed, setFailed] = useState(false);
  const asked = useRef(0);

  /** Only the last answer counts: it knows of all that was asked before. */
  async function take(question: Promise<AiSettings>): Promise<void> {
    asked.current += 1;
    const own = asked.current;
    try {
      const settings = await question;
      const status = await window.api.ai.getStatus();
      if (own === asked.current) setKnown({ settings, status });
    } catch {
      if (own === asked.current) setFailed(true);
    }
  }
  async function read(): Promise<void> {
    setFailed(false);
    setAhead({});
    await take(window.api.ai.getSettings());
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: signing in or out may bring other settings.
  useEffect(() => void read(), [signedIn, reset]);

  const change: Ai['change'] = (patch, ticket) => {
    setKnown((now) => now && { ...now, settings: { ...now.settings, ...patch } });
    void take(
      useTovrin
        .getState()
        .setAiPrefs(patch, ticket)
        .catch(() => window.api.ai.getSettings()),
    );
  };
  if (!known) return { ai: null, failed, read };
  const settings = { ...known.settings, ...ahead };
  const { status } = known;
  const ai: Ai = {
    settings,
    status,
    isSettled: status.mode === settings.mode && status.provider === settings.provider,
    change,
    show: (patch) => setAhead((now) => ({ ...now, ...patch })),
    setStatus: (status) => setKnown((now) => now && { ...now, status }),
  };
  return { ai, failed, read };
}
