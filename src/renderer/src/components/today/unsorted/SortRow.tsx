import type { FormEvent } from 'react';
import { minutesUnit } from '../../../durations';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useToast } from '../../kit/toasts';
import { useBusy } from '../../kit/useBusy';
import { type Minutes, MinutesField } from './MinutesField';
import { type AllocationTarget, sortOnto } from './sorting';
import { TargetPicker } from './TargetPicker';

interface SortRowProps {
  targets: readonly AllocationTarget[];
  target: AllocationTarget;
  onPick: (value: string) => void;
  /** Makes a task that is not there yet. */
  onNew?: () => void;
  /** As many minutes as the target gets. */
  amount: number;
  minutes: Minutes;
  onSorted: () => void;
}

/** Sorts minutes of a bank onto a task or step that is there. */
export function SortRow({ target, amount, minutes, onSorted, ...picker }: SortRowProps) {
  const t = useT();
  const toast = useToast();
  const { busy, run } = useBusy();
  const { past, mins } = target;
  const tooLittle = amount > minutes.max;
  const off = amount < 1 || tooLittle;
  const allocate = (event: FormEvent) => {
    event.preventDefault();
    if (off) return;
    void run(
      () => sortOnto(target, amount),
      (isSorted) => isSorted && onSorted(),
      () => toast(t('error.generic'), 'error'),
    );
  };
  return (
    <>
      <form className="pour" onSubmit={allocate}>
        <TargetPicker target={target} {...picker} />
        {past && mins !== undefined ? (
          <b className="planned num">
            {mins}
            <small>{minutesUnit(t)}</small>
          </b>
        ) : (
          <MinutesField {...minutes} placeholder={(!past && mins) || minutes.max} />
        )}
        {/* For each target another one, so that a double click sorts once. */}
        <Button key={target.value} type="submit" look="main" busy={busy} disabled={off} data-next>
          {t('today.unsorted.allocate')}
        </Button>
      </form>
      {tooLittle && <p>{t('today.unsorted.tooLittle')}</p>}
    </>
  );
}
