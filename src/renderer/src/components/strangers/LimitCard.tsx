import { sentenceGap, sentences } from '../../../../shared/joined';
import { useTovrin } from '../../store/index';
import { clearsIn, type StrangerLimit, strangerLimitKey } from '../../strangers/limits';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { StrangerDialog } from './StrangerDialog';

/** Why the service has just refused a guest. */
export function StrangerLimitDialog() {
  const limit = useTovrin((state) => state.strangerLimit);
  return limit && <LimitCard limit={limit} />;
}

const dismiss = () => useTovrin.setState({ strangerLimit: null });

function LimitCard({ limit: { reason, retryAfter } }: { limit: StrangerLimit }) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const key = strangerLimitKey(reason);
  const title = t(`${key}.title`);
  const when = clearsIn(retryAfter, lang);
  const toAccount = () => {
    dismiss();
    useTovrin.getState().goToPage('settings', { tab: 'account' });
  };
  return (
    <StrangerDialog title={title} onClose={dismiss}>
      {(close) => (
        <>
          <p>{sentences(t.lang, t(`${key}.body`), when && t('stranger.limit.clears', { when }))}</p>
          <p>
            {sentences(t.lang, t('stranger.limit.invite'), t('stranger.limit.have'))}
            {sentenceGap(t.lang)}
            <Button look="link" onClick={toAccount}>
              {t('account.signIn')}
            </Button>
          </p>
          <footer>
            <Button look="bare" onClick={close}>
              {t('stranger.limit.notNow')}
            </Button>
            <Button look="main" onClick={toAccount}>
              {t('stranger.limit.create')}
            </Button>
          </footer>
        </>
      )}
    </StrangerDialog>
  );
}
