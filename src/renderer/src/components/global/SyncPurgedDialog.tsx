import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { OriginDialog } from '../kit/OriginDialog';

/** The account's synced data is gone from the service: the user says what becomes of this device's copy. */
export function SyncPurgedDialog() {
  const t = useT();
  const prompt = useTovrin((state) => state.syncPurgedPrompt);
  if (!prompt) return null;
  return (
    <OriginDialog
      onClose={() => undefined}
      z={80}
      className="max-w-[384px]"
      backdropClassName="bg-[rgb(0_0_0/0.6)]"
      ariaLabel={t('sync.purged.title')}
      growOnly
      dismissOnBackdrop={false}
      dataContextMenu
    >
      <header>
        <h2>{t('sync.purged.title')}</h2>
      </header>
      <p>{t('sync.purged.body')}</p>
      <footer className="flex-col">
        <Button look="main" onClick={prompt.syncPurgeUploadFresh}>
          {t('sync.purged.uploadFresh')}
        </Button>
        <Button className="text-danger" onClick={prompt.syncPurgeWipe}>
          {t('sync.purged.wipe')}
        </Button>
      </footer>
      <p className="text-xs">{t('sync.purged.note')}</p>
    </OriginDialog>
  );
}
