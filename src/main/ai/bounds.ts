import type { AiResult } from '../../shared/ai/request';
import { cut } from '../../shared/read';

/**
 * The most that an AI may say, far above what any normally does: a faulty answer floods no list and no bubble. Every answer
 * goes through here, whoever has written it.
 */
const TEXT_LENGTH = 4_000;
const PHRASE_LENGTH = 300;
const MOST_STEPS = 50;
const MOST_PHRASES = 20;

export const boundText = (said: string): string => cut(said, TEXT_LENGTH);

const phrase = (said?: string) => said && cut(said, PHRASE_LENGTH);
const phrases = (all?: readonly string[]) => all?.slice(0, MOST_PHRASES).map((one) => cut(one, PHRASE_LENGTH));

export const bound = ({ text, chunks, atomic, button, buttons, why, ...answer }: AiResult): AiResult => ({
  ...answer,
  text: text && boundText(text),
  chunks: chunks?.slice(0, MOST_STEPS).map(({ title, tags, ...step }) => ({
    ...step,
    title: cut(title, PHRASE_LENGTH),
    tags: phrases(tags),
  })),
  atomic: phrase(atomic),
  button: phrase(button),
  buttons: phrases(buttons),
  why: phrase(why),
});
