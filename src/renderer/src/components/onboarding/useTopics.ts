import { useEffect, useRef, useState } from 'react';
import { type Tovrin, useTovrin } from '../../store/index';
import { scopeTicket } from '../../sync/scope';

const toggled = (ids: readonly string[], id: string): readonly string[] =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];

const read = async (): Promise<readonly string[]> => (await window.api.ai.getSettings()).interestCategories ?? [];

const save = (interestCategories: readonly string[], ticket = scopeTicket()) =>
  useTovrin
    .getState()
    .setAiPrefs({ interestCategories: [...interestCategories] }, ticket)
    .catch(() => undefined);

/** The account has been in use elsewhere, and what it knows of its user is still on its way. */
const isComing = ({ account, syncOn, isJoined }: Tovrin): boolean =>
  account?.signedIn === true && account.onboarded && syncOn && !isJoined;

/** For a user who goes on before the topics have come. */
function saveOnceCome(pressed: readonly string[]): void {
  const ticket = scopeTicket();
  const end = useTovrin.subscribe((state) => {
    if (isComing(state)) return;
    end();
    void read().then(
      (own) => save(pressed.reduce(toggled, own), ticket),
      () => undefined,
    );
  });
}

/**
 * The user's interests. A user who signs in on the way may have named them elsewhere: until those are here, presses are
 * kept back, so that they change the account's list and do not take its place.
 */
export function useTopics() {
  const [topics, setTopics] = useState<readonly string[]>([]);
  /** They were there before the user pressed any. */
  const [hadTopics, setHadTopics] = useState(false);
  const hasChosen = useRef(false);
  const held = useRef<readonly string[]>([]);
  const resets = useTovrin((state) => state.aiPrefsReset);
  const coming = useTovrin(isComing);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another user or device may have brought others.
  useEffect(() => {
    let current = true;
    const follow = async () => {
      const own = await read();
      if (!current) return;
      if (!hasChosen.current) setHadTopics(own.length > 0);
      const now = held.current.reduce(toggled, own);
      setTopics(now);
      if (coming || held.current.length === 0) return;
      held.current = [];
      await save(now);
    };
    follow().catch(() => undefined);
    return () => {
      current = false;
    };
  }, [resets, coming]);
  useEffect(
    () => () => {
      if (held.current.length > 0) saveOnceCome(held.current);
    },
    [],
  );

  const toggle = (id: string) => {
    hasChosen.current = true;
    const next = toggled(topics, id);
    setTopics(next);
    if (coming) held.current = toggled(held.current, id);
    else void save(next);
  };
  return { topics, hadTopics, toggle };
}
