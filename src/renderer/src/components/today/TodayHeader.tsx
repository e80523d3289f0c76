import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { InfoButton } from '../kit/InfoButton';
import { useWays } from '../panel/ways';
import { Blob } from '../pet/Blob';
import { usePetMood } from '../pet/usePetMood';
import type { ListMode } from './lists';
import { minutesOfToday, minutesOfYesterday } from './unsorted/banks';

interface TodayHeaderProps {
  mode: ListMode;
  prompt: string;
  /** Tomorrow is off, and this is its list. */
  dayOff: boolean;
  /** The card of unsorted focus is open. */
  sorting: boolean;
  onSort: (sorting: boolean) => void;
}

/** The pet asks; beside it stands what concerns the whole list. */
export function TodayHeader({ mode, prompt, dayOff, ...unsorted }: TodayHeaderProps) {
  const t = useT();
  const { wayTo } = useWays();
  const openTemplates = wayTo('templates');
  const openHistory = wayTo('history');
  const hides = useTovrin((state) => state.hideCompletedToday);
  return (
    <div className="flex items-center gap-2.5">
      <div className="day-pet">
        <Blob mood={usePetMood(dayOff)} size="fill" />
      </div>
      <p className="min-w-0 flex-1 text-pretty font-medium text-base/5">{prompt}</p>
      <div className="mr-1 flex items-center gap-0.5">
        {mode === 'today' && (
          <>
            <UnsortedFocus {...unsorted} />
            <IconButton
              icon={hides ? 'eye_off' : 'eye'}
              label={t(hides ? 'today.showCompleted' : 'today.hideCompleted')}
              pressed={hides}
              onClick={() => useTovrin.getState().setPreferences({ hideCompletedToday: !hides })}
            />
          </>
        )}
        <span className="flex gap-0.5" data-todaytour="header">
          <IconButton icon="recurring" label={t('today.templatesTitle')} onClick={() => openTemplates()} />
          <IconButton icon="history" label={t('today.historyTitle')} onClick={() => openHistory()} />
        </span>
        <InfoButton
          label={t('today.howRecording')}
          title={t('trust.title')}
          paragraphs={[t('trust.p1'), t('trust.p2'), t('trust.p3')]}
          note={t('trust.p4')}
        />
      </div>
    </div>
  );
}

/** Focus without a task. Yesterday's can be sorted for a while only, and stands out. */
function UnsortedFocus({ sorting, onSort }: Pick<TodayHeaderProps, 'sorting' | 'onSort'>) {
  const t = useT();
  const ofYesterday = useTovrin(minutesOfYesterday);
  const m = useTovrin(minutesOfToday) + ofYesterday;
  if (m < 1) return null;
  return (
    <Button
      look="bare"
      size="sm"
      className={`unsorted num ${ofYesterday > 0 ? 'is-urgent' : ''}`}
      tip={t('today.unsorted.title')}
      aria-description={t('today.unsorted.title')}
      aria-pressed={sorting}
      onClick={() => onSort(!sorting)}
    >
      <Icon name="unsorted_bank" size={14} />
      {t('today.unsorted.balance', { m })}
    </Button>
  );
}
