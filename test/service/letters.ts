import { randomInt } from 'node:crypto';
import { listeners } from '../../src/lib/listeners';

/** A one-time code on its way. */
interface Letter {
  /** An address or a phone number. */
  to: string;
  /** The one purpose of the code. */
  purpose: string;
  code: string;
}

/** So many wrong tries use a code up. */
const TRIES = 5;

/** The codes that the service has sent. The last one for a purpose counts, once. */
export function createLetters() {
  const open = new Map<string, { letter: Letter; wrong: number }>();
  const sent: Letter[] = [];
  const sending = listeners<[Letter]>();
  const keyOf = (to: string, purpose: string) => `${purpose} ${to}`;

  return {
    onSent: sending.add,
    send(to: string, purpose: string): void {
      const letter = { to, purpose, code: String(randomInt(1_000_000)).padStart(6, '0') };
      open.set(keyOf(to, purpose), { letter, wrong: 0 });
      sent.push(letter);
      sending.call(letter);
    },
    /** The outcome of a code that somebody has typed. */
    redeem(to: string, purpose: string, code: unknown): 'right' | 'wrong' | 'used-up' {
      const found = open.get(keyOf(to, purpose));
      if (!found) return 'wrong';
      if (found.wrong >= TRIES) return 'used-up';
      if (found.letter.code === code) {
        open.delete(keyOf(to, purpose));
        return 'right';
      }
      found.wrong += 1;
      return found.wrong >= TRIES ? 'used-up' : 'wrong';
    },
    /** The last code that went to this address or number. */
    codeFor(to: string): string {
      const letter = sent.findLast((letter) => letter.to === to);
      if (!letter) throw new Error(`No code was sent to ${to}.`);
      return letter.code;
    },
  };
}

export type Letters = ReturnType<typeof createLetters>;
