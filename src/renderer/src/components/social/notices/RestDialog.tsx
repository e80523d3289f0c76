/*
 * Offers the user a stretch of quiet days to declare as time off. The stretch and the time off in
 * the store go through `planLeaves`, and the first stretch that comes out is shown by `Days` and
 * handed to `onGo` by the main button. Time off is loaded anew when the dialog opens, so the offer
 * can change while it is on screen. Nothing is saved here.
 */
import { useEffect, useMemo } from 'react';
import { daysBetween } from '../../../../../shared/days';
import { fmtDays, fmtStretch } from '../../../../../shared/months';
import { planLeaves, type Stretch } from '../../../../../shared/progression/absence';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CloseButton } from '../../kit/CloseButton';
import { Icon } from '../../kit/Icon';
import { OriginDialog } from '../../kit/OriginDialog';

interface RestDialogProps {
  /** The days on which nothing was heard of the user. */
  stretch: Stretch;
  /** Fills the form in: nothing is filed yet. */
  onGo: (leave: Stretch) => void;
  onClose: () => void;
}

/**
 * Stands in for the time off while the store has none, so that an offer can be drawn before the
 * answer is there.
 */
const UNTOLD = { timeOffDays: [], leaves: [] };

/** Days that the user may have rested on, and can still declare. */
export function RestDialog({ stretch, onGo, onClose }: RestDialogProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const timeOff = useTovrin((state) => state.timeOff);
  // Runs once, on opening. If loading fails, the error is dropped and the offer stays based on
  // what the store held, or on `UNTOLD`.
  useEffect(() => {
    useTovrin
      .getState()
      .loadTimeOff()
      .catch(() => undefined);
  }, []);
  // Worked out again when the loaded time off arrives. No offer, or one without stretches, leads
  // to the text that there is nothing to declare, and the main button is left out.
  const offer = useMemo(() => planLeaves(stretch, timeOff ?? UNTOLD), [stretch, timeOff]);
  // One stretch is handed on at a time. If there are more, `Days` adds a line about the split.
  const first = offer?.stretches[0];
  const title = t('timeoff.offer.title');
  return (
    <OriginDialog onClose={onClose} z={80} ariaLabel={title} className="told-dialog">
      {(close) => (
        <>
          <header>
            <Icon name="time_off" size={20} />
            <h2>{title}</h2>
            <CloseButton onClick={close} />
          </header>
          <p>{t('timeoff.offer.what')}</p>
          {offer && first ? <Days offer={offer} first={first} lang={lang} /> : <p>{t('timeoff.offer.nothing')}</p>}
          <footer>
            <Button look="bare" onClick={close}>
              {t('common.close')}
            </Button>
            {first && (
              <Button look="main" onClick={() => onGo({ from: first.from, to: first.to })}>
                {t('timeoff.offer.go')}
              </Button>
            )}
          </footer>
        </>
      )}
    </OriginDialog>
  );
}

interface DaysProps {
  offer: NonNullable<ReturnType<typeof planLeaves>>;
  first: Stretch;
  lang: string;
}

function Days({ offer: { stretches, restDaysInside, alreadyDeclared }, first, lang }: DaysProps) {
  const t = useT();
  // Both ends count: a stretch from 1 March to 3 March is 2 days apart and so 3 days long.
  const days = daysBetween(first.from, first.to) + 1;
  // The offer may hold rest days of several stretches, but the range on screen is the first one,
  // so the note counts just those within it, both ends included.
  const resting = restDaysInside.filter((day) => first.from <= day && day <= first.to);
  return (
    <>
      <h3>{t('timeoff.offer.rangeLabel')}</h3>
      <p className="told-days">
        <Icon name="coffee" size={16} />
        <b>{fmtStretch(first.from, first.to, lang)}</b>
        <small>{t('timeoff.offer.days', { days })}</small>
      </p>
      {resting.length > 0 && (
        <p>{t('timeoff.return.restNote', { count: resting.length, days: fmtDays(resting, lang) })}</p>
      )}
      {alreadyDeclared.length > 0 && <p>{t('timeoff.offer.declared', { n: alreadyDeclared.length })}</p>}
      {stretches.length > 1 && <p>{t('timeoff.offer.split')}</p>}
      <p>{t('timeoff.offer.notYet')}</p>
    </>
  );
}
