import { useEffect, useState } from 'react';

const NOTE_MS = 4000;

interface Note {
  tone: 'good' | 'wrong';
  text: string;
}

/** The outcome of an action, shown for a few seconds. */
export function useNote() {
  const [note, setNote] = useState<Note>();
  useEffect(() => {
    if (!note) return;
    const timer = setTimeout(setNote, NOTE_MS);
    return () => clearTimeout(timer);
  }, [note]);
  return [note, setNote] as const;
}
