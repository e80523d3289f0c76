import { useEffect, useRef, useState } from 'react';
import { onScopeChange, scopeCurrent, scopeTicket } from '../../../sync/scope';
import { forgetUnsaved, unsavedWords, useUnsaved } from '../unsaved';

/** The outcome for words that were to be kept: others might not like them, or they did not arrive. */
export type Outcome = 'saved' | 'unfit' | 'failed';

interface DraftOptions {
  /** Tells these words from all others, so that they are found again when nobody has saved them. */
  of: string;
  keep: (text: string) => Promise<Outcome>;
  /** Leaving saves them. */
  keepsOnLeave?: boolean;
}

/**
 * A name or a note that is edited where it stands. Words that could not be saved stay as they were typed; those that
 * others may not read give way to the old ones. News from elsewhere never take the place of words that are being typed.
 */
export function useEditInPlace(value: string, { of, keep, keepsOnLeave = false }: DraftOptions) {
  const [draft, setDraft] = useState(() => unsavedWords(of) ?? value);
  /** The saved words, as far as they are known here. */
  const [saved, setSaved] = useState(value);
  const [told, setTold] = useState(value);
  const [editing, edit] = useState(!value.trim() || draft !== value);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const [busy, setBusy] = useState(false);
  const changed = draft !== saved;
  useUnsaved(of, changed ? draft : undefined);
  if (told !== value) {
    setTold(value);
    setSaved(value);
    if (!changed || draft === value) {
      setDraft(value);
      edit(!value.trim());
    }
  }

  const leaving = useRef(async () => {});
  leaving.current = async () => {
    if (!changed || busy) return;
    if ((await keep(draft).catch(() => 'failed')) === 'saved') forgetUnsaved(of);
  };
  useEffect(() => {
    if (!keepsOnLeave) return;
    const ticket = scopeTicket();
    const leave = () => {
      // The next user has other days.
      if (scopeCurrent(ticket)) void leaving.current();
    };
    // The whole page goes without a word to its parts.
    window.addEventListener('pagehide', leave);
    // The user goes: the core still has their days.
    const endChange = onScopeChange(() => void leaving.current());
    return () => {
      window.removeEventListener('pagehide', leave);
      endChange();
      leave();
    };
  }, [keepsOnLeave]);

  async function save(): Promise<Outcome> {
    if (!changed || busy) return 'saved';
    setBusy(true);
    const result = await keep(draft).catch(() => 'failed' as const);
    setBusy(false);
    setOutcome(result);
    if (result === 'unfit') setDraft(saved);
    if (result === 'saved') {
      setSaved(draft);
      edit(!draft.trim());
    }
    return result;
  }
  return {
    draft,
    changed,
    editing,
    outcome,
    busy,
    save,
    edit: () => edit(true),
    /** Somebody else has written it, and it is saved. */
    take(text: string) {
      setDraft(text);
      setSaved(text);
      edit(!text.trim());
    },
    write(text: string) {
      setDraft(text);
      setOutcome(null);
    },
    /** Leaves what was typed. */
    cancel() {
      setDraft(saved);
      setOutcome(null);
      edit(!saved.trim());
    },
  };
}
