import { writeInstant } from '../../../../../shared/locale';
import { FINISH_OFFER_FROM_HOUR } from '../../../../../shared/sky/finish';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { InfoButton } from '../../kit/InfoButton';

/** From when a day can be finished, as a clock shows it. */
export const finishHourLabel = (lang: string): string =>
  writeInstant(new Date(2000, 0, 1, FINISH_OFFER_FROM_HOUR), lang, { hour: 'numeric', minute: '2-digit' });

/** Offers to light what is still dark of today's shape. */
export function FinishCard({ busy, onFinish }: { busy: boolean; onFinish: () => void }) {
  const t = useT();
  const time = useTovrin(({ lang }) => finishHourLabel(lang));
  return (
    <section className="card sky-offer">
      <span>
        <Icon name="star" size={18} />
      </span>
      <div>
        <h2>{t('constellation.finish.title')}</h2>
        <p>{t('constellation.finish.body')}</p>
      </div>
      <InfoButton
        label={t('constellation.finish.helpLabel')}
        title={t('constellation.finish.helpTitle')}
        paragraphs={[
          t('constellation.finish.helpWhen', { time }),
          t('constellation.finish.helpWhat'),
          t('constellation.finish.helpAfter'),
        ]}
      />
      <Button look="main" busy={busy} onClick={onFinish}>
        {t('constellation.finish.action')}
      </Button>
    </section>
  );
}

export function FinishedNote() {
  const t = useT();
  return (
    <p className="sky-finished">
      <Icon name="star" size={14} />
      {t('constellation.finish.done')}
    </p>
  );
}
