/**
 * Writes in the place of an AI: always the same, yet fit for what was asked. The product's service answers with the parts, the
 * providers with the text that their users' programs ask for.
 */

const STEPS = ['List what it needs', 'Do the hardest part first', 'Read it through once'];
const KNOWN = /\[([^\][]+)\]; if none/;

export interface Step {
  title: string;
  minutes?: number;
  tags?: string[];
}

interface Wish {
  existing?: readonly string[];
  /** With minutes, and with one of these tags or a new one. */
  time?: boolean;
  tags?: readonly string[] | null;
}

export function writeSteps({ existing = [], time = false, tags = null }: Wish): Step[] {
  const missing = STEPS.filter((step) => !existing.includes(step));
  return missing.map((title, at) => ({
    title,
    ...(time && { minutes: 10 * (at + 1) }),
    ...(tags && { tags: [tags[0] ?? 'Writing'] }),
  }));
}

export const KIND_WORD = {
  text: 'One step, then a breath. You are doing well.',
  face: 'delighted',
  button: 'Onwards!',
};

export const writeCard = (interest: string) => ({
  text: `I dreamt of ${interest || 'something you like'} last night. There were owls.`,
  face: 'wink',
  decline: 'No owls',
  neutral: 'Odd dream',
  like: 'Owls!',
  why: `You told me that you like ${interest || 'a few things'}.`,
});

export const RECAP = 'You came back to your work again and again. Tomorrow, start with the smallest task.';
export const NOTE = 'I lit a few stars today, one small thing at a time. I am glad that I did.';

/** Answers a prompt of the program as an AI would. */
export function write(prompt: string): string {
  if (prompt.includes('"decline"')) {
    const [, interest = ''] = /interests: ([^.]*)\./.exec(prompt) ?? [];
    return JSON.stringify(writeCard(interest));
  }
  if (prompt.includes('"button"')) return JSON.stringify(KIND_WORD);
  if (prompt.includes('constellation')) return NOTE;
  if (!/Task: |Taak: /.test(prompt)) return RECAP;
  const existing = [...prompt.matchAll(/^- (.+)$/gm)].map(([, step = '']) => step);
  const [, known] = KNOWN.exec(prompt) ?? [];
  const steps = writeSteps({
    existing,
    time: prompt.includes('~Nm'),
    tags: prompt.includes('[Tag') ? (known?.split(', ') ?? []) : null,
  });
  const lines = steps.map(({ title, minutes, tags }) => [title, minutes && `~${minutes}m`, tags && `[${tags}]`]);
  return lines.map((parts) => parts.filter(Boolean).join(' ')).join('\n') || 'NONE';
}
