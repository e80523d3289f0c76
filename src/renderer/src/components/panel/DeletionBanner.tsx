/*
 * Warns of a planned account deletion and offers to call it off. The date comes from the store,
 * and the account that the cancel call answers with is put back there, so a cleared date takes the
 * banner away.
 */
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { formatUpdateBy } from '../global/clientCompat';
import { Banner } from '../kit/Banner';
import { useToast } from '../kit/toasts';
import { useBusy } from '../kit/useBusy';
import { useBannerSlot } from './bannerSlot';

/** That the account will be gone, whatever else goes on. */
export function DeletionBanner() {
  const t = useT();
  const toast = useToast();
  const at = useTovrin((state) => state.account?.scheduledForDeletionAt ?? null);
  // Asked for before the early return, since hooks have to run in the same order on every render.
  const granted = useBannerSlot('deletion', at !== null);
  const { busy, run } = useBusy();
  if (!at || !granted) return null;

  const cancel = () =>
    run(
      window.api.account.cancelDeletion,
      async (account) => {
        useTovrin.getState().setAccount(account);
        // An answer may still carry a date. The banner then stays, and a toast tells whether the
        // network or the server was at fault.
        if (account.scheduledForDeletionAt)
          toast(t((await window.api.net.unreachable()) ? 'error.network' : 'error.server'), 'error');
      },
      () => toast(t('error.generic'), 'error'),
    );
  return (
    <Banner tone="danger" title={t('deletion.title')} action={{ label: t('deletion.cancel'), onClick: cancel, busy }}>
      {t('deletion.body', { date: formatUpdateBy(at) ?? at })}
    </Banner>
  );
}
