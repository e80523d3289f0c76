/*
 * Edits the times of day at which a recurring task lands. The rows come from a local copy,
 * `shown`, which goes its own way in order and doubles as long as it holds the same set of times
 * as the `times` prop. Each edit updates that copy and reports the full list to the parent.
 */
import { useState } from 'react';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { InfoButton } from '../kit/InfoButton';
import { TimeWheel } from '../kit/TimeWheel';
import { useKeptFocus } from '../kit/useKeptFocus';
import { nextTime } from './rules';

interface TimesOfDayProps {
  times: readonly string[];
  /**
   * Gets the times in the order of the rows, possibly with doubles: turning one wheel onto another
   * row's time reports both.
   */
  onChange: (times: string[]) => void;
}

export function TimesOfDay({ times, onChange }: TimesOfDayProps) {
  const t = useT();
  /**
   * While the user is at them the times keep their places: they are stored in order and without doubles, and the next press
   * would be for another one.
   */
  const [shown, show] = useState(times);
  // Somebody else has changed them.
  if (times.length !== new Set(shown).size || !times.every((time) => shown.includes(time))) show(times);
  // The local copy has to change along with the report. With rows 14:00 and 10:00 and a stored
  // list of 10:00 and 14:00, both have two distinct times, so the rows stay put; without `show`
  // the new list would differ and the rows would jump into stored order.
  const change = (next: string[]) => {
    show(next);
    onChange(next);
  };
  return (
    <section {...useKeptFocus(shown.length)}>
      <header>
        <h2>{t('rec.times.title')}</h2>
        <InfoButton
          label={t('rec.times.info.title')}
          title={t('rec.times.info.title')}
          paragraphs={[t('rec.times.info.p1'), t('rec.times.info.p2'), t('rec.times.info.p3')]}
        />
        <Button look="bare" size="sm" onClick={() => change([...shown, nextTime(shown)])} data-next>
          <Icon name="add" size={14} />
          {t('rec.times.add')}
        </Button>
      </header>
      <p>{shown.length > 0 ? t('rec.times.hint', { n: shown.length }) : t('rec.times.empty')}</p>
      {shown.length > 0 && (
        <ul className="times">
          {shown.map((time, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a time is known by its place.
            <li key={at} className="time-of-day">
              <TimeWheel
                value={time}
                onChange={(next) => change(shown.with(at, next))}
                ariaLabel={t('rec.times.title')}
              />
              <IconButton
                label={t('rec.times.remove')}
                className="small round"
                onClick={() => change(shown.toSpliced(at, 1))}
              >
                <Icon name="close" size={12} />
              </IconButton>
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}
