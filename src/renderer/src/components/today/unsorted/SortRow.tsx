import { type FormEvent, useState } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useToast } from '../../kit/toasts';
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
  const [busy, setBusy] = useState(false);
  const { past, mins } = target;
  const tooLittle = amount > minutes.max;
  const off = amount < 1 || tooLittle;
  const allocate = async (event: FormEvent) => {
    event.preventDefault();
    if (off || busy) return;
    setBusy(true);
    try {
      if (await sortOnto(target, amount)) onSorted();
    } catch {
      toast(t('error.generic'), 'error');
    } finally {
      setBusy(false);
    }
  };
  return (
    <>
      <form className="pour" onSubmit={allocate}>
        <TargetPicker target={target} {...picker} />
        {past && mins !== undefined ? (
          <b className="planned num">
            {mins}
            <small>{t('unit.m')}</small>
          </b>
        ) : (
          <MinutesField {...minutes} placeholder={(!past && mins) || minutes.max} />
        )}
        <Button type="submit" look="main" busy={busy} disabled={off} data-next>
          {t('today.unsorted.allocate')}
        </Button>
      </form>
      {tooLittle && <p>{t('today.unsorted.tooLittle')}</p>}
    </>
  );
}
