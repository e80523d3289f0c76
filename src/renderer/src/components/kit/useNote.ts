import { useForAWhile } from './useForAWhile';

const NOTE_MS = 4000;

interface Note {
  tone: 'good' | 'wrong';
  text: string;
}

/** The outcome of an action, shown for a few seconds. */
export const useNote = () => useForAWhile<Note>(NOTE_MS);
