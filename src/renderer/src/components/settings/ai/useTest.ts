import { type RefObject, useState } from 'react';
import type { AiOutcome } from '../../../../../bridge/ai';
import type { Translate } from '../../../../../i18n/translate';
import { useT } from '../../../useT';
import type { Remark } from '../../kit/Remark';

/** Between the beginnings of two tests. */
const COOL_DOWN_MS = 5000;

type Said = Pick<Parameters<typeof Remark>[0], 'tone'> & { text: string };

export const outcomeText = (t: Translate, { message, messageKey }: AiOutcome): string =>
  messageKey ? t(messageKey) : message;

/** Whether the AI answers, asked now and then; and the line that says so. `lastAt` outlives a change of provider. */
export function useTest(lastAt: RefObject<number>) {
  const t = useT();
  const [said, say] = useState<Said | null>(null);
  const [busy, setBusy] = useState(false);
  /** `meanwhile` is said until there is an answer. */
  async function test(meanwhile: Said | null = null): Promise<boolean> {
    const wait = lastAt.current + COOL_DOWN_MS - performance.now();
    if (wait > 0) {
      say({ tone: 'warning', text: t('ai.testCooldown', { seconds: Math.ceil(wait / 1000) }) });
      return false;
    }
    lastAt.current = performance.now();
    setBusy(true);
    say(meanwhile);
    const outcome = await window.api.ai.test().catch(() => ({ ok: false, message: t('ai.test.failed') }));
    say({ tone: outcome.ok ? 'good' : 'wrong', text: outcomeText(t, outcome) });
    setBusy(false);
    return outcome.ok;
  }
  return { said, busy, test, clear: () => say(null) };
}
