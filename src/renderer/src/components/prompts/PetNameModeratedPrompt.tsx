/*
 * Tells the user the pet's present name and waits for the notice to be acknowledged. The store's
 * `petNameModeratedNotice` opens it.
 */
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { SurveyDrawer } from './SurveyDrawer';

/** The service has given the pet another name, because others could have seen the old one. */
export function PetNameModeratedPrompt() {
  const t = useT();
  const open = useTovrin((state) => state.petNameModeratedNotice !== null);
  const name = useTovrin((state) => state.petName);
  const acknowledge = useTovrin((state) => state.ackPetNameModerated);
  // The body ignores `finish`, so no thanks ever take its place: closing the sheet and pressing
  // the button both acknowledge.
  return (
    <SurveyDrawer open={open} title={t('petMod.title')} onDismiss={acknowledge} onDone={acknowledge}>
      {() => (
        <>
          <p>{t('petMod.body', { name })}</p>
          <footer>
            <Button look="main" onClick={acknowledge}>
              {t('petMod.gotIt')}
            </Button>
          </footer>
        </>
      )}
    </SurveyDrawer>
  );
}
