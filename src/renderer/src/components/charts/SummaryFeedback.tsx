import { useEffect, useState } from 'react';
import type { Day } from '../../../../shared/days';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Choice, type Comment, Survey } from '../prompts/Survey';

const STARS = [1, 2, 3, 4, 5] as const;
const MAX_LENGTH = 2000;

const NOTHING = { rating: 0, liked: '', improve: '' };

/** The user's opinion of the summary of one day. It can be changed until the next one. */
export function SummaryFeedback({ date }: { date: Day }) {
  const t = useT();
  const [open, setOpen] = useState(false);
  const [submitted, setSubmitted] = useState(false);
  const [given, setGiven] = useState(NOTHING);
  useEffect(() => {
    let gone = false;
    const find = async () => {
      const before = await window.api.ai.getSummaryFeedback(date);
      if (gone || !before) return;
      setSubmitted(true);
      const { rating, liked, improve } = before;
      // An opinion that the user has begun meanwhile is newer.
      setGiven((now) => (now === NOTHING ? { rating, liked: liked ?? '', improve: improve ?? '' } : now));
    };
    find().catch(() => undefined);
    return () => {
      gone = true;
    };
  }, [date]);
  const { rating, liked, improve } = given;
  const change = (part: Partial<typeof NOTHING>) => setGiven((now) => ({ ...now, ...part }));
  const field = (part: 'liked' | 'improve', label: string): Comment => ({
    label,
    value: given[part],
    onChange: (text) => change({ [part]: text }),
    rows: 2,
    maxLength: MAX_LENGTH,
  });
  const close = () => setOpen(false);
  const title = t('charts.feedback.title');
  return (
    <>
      <IconButton
        className={`round small ${submitted ? 'is-given' : ''}`}
        label={t(submitted ? 'charts.feedback.edit' : 'charts.feedback.button')}
        onClick={() => setOpen(true)}
      >
        <Icon name="thumbs_up" size={14} />
      </IconButton>
      <Survey
        asked
        open={open}
        title={title}
        ready={rating > 0}
        submit={t('charts.feedback.submit')}
        thanks={t('charts.feedback.saved')}
        failed={t('charts.feedback.failed')}
        comment={[field('liked', t('charts.feedback.liked')), field('improve', t('charts.feedback.improve'))]}
        send={async () => {
          const taken = await window.api.ai.submitSummaryFeedback(date, rating, liked.trim(), improve.trim());
          if (taken) setSubmitted(true);
          return taken;
        }}
        onDismiss={close}
        onDone={close}
      >
        <Choice
          className="rating"
          label={title}
          value={rating}
          onChange={(stars) => change({ rating: stars })}
          options={STARS.map((n) => ({ value: n, label: `${n} / 5`, shows: <Icon name="star" size={28} /> }))}
        />
      </Survey>
    </>
  );
}
