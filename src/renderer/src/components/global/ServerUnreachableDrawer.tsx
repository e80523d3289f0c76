import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { isSyncing } from '../../store/sync';
import { useNavigatorOnline } from '../../useNavigatorOnline';
import { useT } from '../../useT';
import { announce } from '../kit/announce';
import { Button } from '../kit/Button';
import { CloseButton } from '../kit/CloseButton';
import { ErrorLottie } from '../kit/Lottie';
import { Sheet } from '../kit/Sheet';

/** Nobody is kept from anything while the service cannot be reached; they are told why something does not come. */
export function ServerUnreachableDrawer() {
  const t = useT();
  // A user who is being led around looks at that first.
  const tells = useTovrin((state) => state.serverUnreachable && !state.tourActive);
  // Over a dialog it would hide the answers, or lift a toast onto them.
  const open = useTovrin((state) => state.dialogsOpen === 0) && tells;
  const cause = useTovrin((state) => state.serverUnreachableCause);
  const syncs = useTovrin(isSyncing);
  const online = useNavigatorOnline();
  const { hideServerUnreachable, retryServerReach } = useTovrin.getState();

  const offline = cause === 'offline' || (cause === 'unknown' && !online);
  const title = t(offline ? 'net.unreachable.offline.title' : 'net.unreachable.title');
  const body = t(
    offline ? (syncs ? 'net.unreachable.offline.body' : 'net.unreachable.offline.bodyLocal') : 'net.unreachable.body',
  );
  // Said once, not after each menu.
  useEffect(() => {
    if (tells) announce(`${title}. ${body}`);
  }, [tells, title, body]);
  return (
    <Sheet open={open} label={title} beside toasts="above" onClose={hideServerUnreachable}>
      <CloseButton className="absolute top-0 -right-1.5" onClick={hideServerUnreachable} />
      <div className="flex flex-col items-center text-center">
        <ErrorLottie size={112} />
        <h2 className="font-semibold text-base/6">{title}</h2>
        <p className="mt-0.5 max-w-80 text-pretty text-muted">{body}</p>
      </div>
      <footer>
        <Button look="main" onClick={retryServerReach}>
          {t('net.unreachable.retry')}
        </Button>
      </footer>
    </Sheet>
  );
}
