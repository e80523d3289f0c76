import { useEffect, useState } from 'react';
import type { CatalogKey } from '../../../../../i18n/translate';
import type { CheerReply, ReceivedCheer } from '../../../../../shared/cheers';
import { useOffline } from '../../../store/reading';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useMask } from '../../kit/mask';
import { reducedMotion } from '../../kit/motion';
import { OriginDialog } from '../../kit/OriginDialog';
import { PrivateLine } from '../../kit/Private';
import { answerCheer } from '../cheers/answer';
import { CheerSender } from '../cheers/CheerSender';
import { CheerHead, CheerWords } from '../cheers/CheerShortDialog';
import { useAnswerSaid } from './CheerRow';

interface CheerReplayProps {
  cheer: ReceivedCheer;
  onClose: () => void;
}

/** A cheer that the user reads again among the notices, and can still answer. */
export function CheerReplay({ cheer, onClose }: CheerReplayProps) {
  const t = useT();
  const offline = useOffline();
  const mask = useMask();
  const answered = useAnswerSaid(cheer);
  const waits = cheer.status === 'queued';
  const canAnswer = waits && !offline;
  return (
    <OriginDialog
      onClose={onClose}
      z={80}
      focusPanel={waits}
      ariaLabel={t('cheer.sentYou', { name: mask(cheer.from) })}
      className="cheer-short"
    >
      {(close) => (
        <>
          <CheerHead cheer={cheer} />
          <Words {...{ cheer, canAnswer, close }} />
          {!canAnswer && (
            <>
              <p>{waits ? t('social.offline.reply') : (answered ?? t('cheer.hist.youDidntReply'))}</p>
              <footer>
                <Button onClick={close}>{t('common.close')}</Button>
              </footer>
            </>
          )}
        </>
      )}
    </OriginDialog>
  );
}

interface WordsProps {
  cheer: ReceivedCheer;
  canAnswer: boolean;
  close: () => void;
}

/** Its message, and the answers to it while they are still open. */
function Words({ cheer, canAnswer, close }: WordsProps) {
  const t = useT();
  if (!canAnswer) {
    return <p className="cheer-words">{t(`cheer.msg.${cheer.message_id}` as CatalogKey & 'common.close')}</p>;
  }
  const respond = (reply: CheerReply) => {
    close();
    void answerCheer(cheer, reply);
  };
  return <CheerWords cheer={cheer} onRespond={respond} />;
}

const COMES_MS = 2900;

/** The friend's pet brings it once more. */
export function CheerCourier({ cheer, onClose }: CheerReplayProps) {
  const t = useT();
  const offline = useOffline();
  const mask = useMask();
  const answered = useAnswerSaid(cheer);
  const canAnswer = cheer.status === 'queued' && !offline;
  const [here, setHere] = useState(reducedMotion);
  useEffect(() => {
    const timer = setTimeout(setHere, COMES_MS, true);
    return () => clearTimeout(timer);
  }, []);
  return (
    <OriginDialog
      onClose={onClose}
      z={80}
      focusPanel
      dismissOnBackdrop={false}
      ariaLabel={t('cheer.sentYou', { name: mask(cheer.from) })}
      backdropClassName="scrim-deep"
      className={`cheer-courier ${here ? 'is-here' : ''}`}
    >
      {(close) => (
        <>
          <div className="cheer-card" inert={!here}>
            <small>
              <PrivateLine render={(p) => t('cheer.courier.from', { name: p(cheer.from) })} />
            </small>
            <Words {...{ cheer, canAnswer, close }} />
            {!canAnswer && answered && <p>{answered}</p>}
          </div>
          <div className="cheer-brings">
            <div>
              <CheerSender cheer={cheer} size={200} face={here ? (cheer.face ?? 'delighted') : 'neutral'} />
            </div>
          </div>
          <Button className="cheer-ends" onClick={close}>
            {t(canAnswer ? 'cheer.ignore' : 'cheer.close')}
          </Button>
        </>
      )}
    </OriginDialog>
  );
}
