import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import type { Ai } from './useAi';

interface TestButtonProps {
  ai: Ai;
  busy: boolean;
  onTest: () => unknown;
  size?: 'sm';
}

export function TestButton({ ai: { settings, status, isSettled }, busy, onTest, size }: TestButtonProps) {
  const t = useT();
  const isOut = isSettled && settings.mode !== 'off' && status.callsToday >= status.dailyCap;
  return (
    <Button size={size} busy={busy} blocked={isOut && t('ai.testOutOfCalls')} onClick={() => onTest()}>
      {t(busy ? 'ai.testing' : 'ai.test')}
    </Button>
  );
}
