import { create } from 'zustand';
import { useTovrin } from '../../../store/index';
import { coop } from '../../../store/others/coop';
import { refusalText } from '../../../store/others/coopRefusal';
import { useCoopWindowHours } from '../../../store/others/coopWindow';
import type { Notice } from '../../../store/others/notice';
import { useOffline } from '../../../store/reading';
import { onScopeChange, scopeCurrent, scopeTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';

interface Answers {
  /** The request that is being answered: one at a time. */
  busy?: number;
  /** Why answers were refused, by request. */
  refused: Readonly<Record<number, unknown>>;
}

const NONE: Answers = { busy: undefined, refused: {} };
const useAnswers = create<Answers>()(() => NONE);
export const forgetAnswers = () => useAnswers.setState(NONE);
onScopeChange(forgetAnswers);

async function answer(id: number, yes: boolean): Promise<void> {
  if (useAnswers.getState().busy !== undefined) return;
  const ticket = scopeTicket();
  const { [id]: _, ...refused } = useAnswers.getState().refused;
  useAnswers.setState({ busy: id, refused });
  const refusal = await (yes ? window.api.coop.accept(id) : window.api.coop.decline(id)).then(
    () => undefined,
    (error: unknown) => ({ error }),
  );
  if (!scopeCurrent(ticket)) return;
  if (refusal) useAnswers.setState({ refused: { ...refused, [id]: refusal.error } });
  else await useTovrin.getState().refreshSocialNow();
  await coop.refresh();
  if (scopeCurrent(ticket)) useAnswers.setState({ busy: undefined });
}

/** A friend asks the user to fill a sky together: the answer, for as long as they wait for it. */
export function DuoAnswer({ notice: { data } }: { notice: Notice }) {
  const t = useT();
  const hours = useCoopWindowHours();
  const offline = useOffline();
  const id = typeof data.challenge_id === 'number' ? data.challenge_id : undefined;
  const waits = coop.use(
    ({ value }) => value?.incoming.some((request) => request.id === id && request.category === 'duo') === true,
  );
  const busy = useAnswers((state) => state.busy !== undefined);
  const refusal = useAnswers(({ refused }) => (id === undefined ? undefined : refused[id]));
  if (id === undefined) return null;
  const disabled = busy || offline;
  return (
    <>
      {refusal !== undefined && (
        <small className="text-warning" role="alert">
          {refusalText(t, refusal, {}, hours)}
        </small>
      )}
      {waits && (
        <footer>
          <Button size="sm" disabled={disabled} onClick={() => answer(id, false)}>
            {t('coop.decline')}
          </Button>
          <Button size="sm" look="main" disabled={disabled} onClick={() => answer(id, true)}>
            {t('coop.accept')}
          </Button>
        </footer>
      )}
    </>
  );
}
