import { useId, useState } from 'react';
import { LANG_OPTIONS } from '../../../../../i18n/options';
import { CHEER_MESSAGES, cheerMessage } from '../../../../../shared/cheers';
import { EMOTIONS, type Emotion } from '../../../../../shared/pet/look';
import { useTovrin } from '../../../store/index';
import type { Friend } from '../../../store/others/friends';
import { useT } from '../../../useT';
import { errMsg } from '../../kit/apiError';
import { Button } from '../../kit/Button';
import { Dropdown } from '../../kit/Dropdown';
import { Icon } from '../../kit/Icon';
import { useMask } from '../../kit/mask';
import { PrivateLine } from '../../kit/Private';
import { useToast } from '../../kit/toasts';
import { useBusy } from '../../kit/useBusy';
import { useTickingNow } from '../../kit/useTickingNow';
import { Blob } from '../../pet/Blob';
import { FriendDialogShell } from '../friends/FriendDialogShell';
import { Ticked } from '../friends/Ticked';
import { CheerHistory } from './CheerHistory';
import { fmtCountdown } from './times';

interface CheerDialogProps {
  friend: Pick<Friend, 'friendship_id' | 'name' | 'pet' | 'locale' | 'cheer_available_at'>;
  onClose: () => void;
  onSent?: () => void;
  byItself?: boolean;
}

const [FIRST] = CHEER_MESSAGES;

/** Sends one friend a few kind words, which the user's pet may carry over itself. */
export function CheerDialog({ friend, onClose, onSent, byItself }: CheerDialogProps) {
  const { friendship_id: id, name, pet, locale = 'en', cheer_available_at: from } = friend;
  const t = useT();
  const mask = useMask();
  const toast = useToast();
  const lang = useTovrin((state) => state.lang);
  const [messageId, setMessageId] = useState<string>(FIRST.id);
  const [deliver, setDeliver] = useState(false);
  const [face, setFace] = useState<Emotion>(FIRST.defaultFace);
  const { busy, run, isHere } = useBusy();

  const choose = (next: string) => {
    setMessageId(next);
    setFace(cheerMessage(next)?.defaultFace ?? 'delighted');
  };
  const send = () =>
    run(
      () => window.api.friends.cheer(id, { messageId, deliver, ...(deliver && { face }) }),
      () => {
        toast(t('profile.cheerSent', { name: mask(name) }), 'success');
        window.api.moments.append({ type: 'cheerSent', meta: { friendName: name } });
        onSent?.();
        if (isHere()) onClose();
      },
      (error) => toast(errMsg(t, error), 'warning'),
    );

  const choice = t('cheer.dialog.choose', { name: mask(name) });
  const words = LANG_OPTIONS.find(({ code }) => code === locale)?.label || locale;
  return (
    <FriendDialogShell name={name} pet={pet} onClose={onClose} wide byItself={byItself}>
      <div className="cheer-form">
        <Labelled text={<PrivateLine render={(p) => t('cheer.dialog.choose', { name: p(name) })} />}>
          <Dropdown
            value={messageId}
            onChange={choose}
            ariaLabel={choice}
            options={CHEER_MESSAGES.map(({ id, category }) => ({
              value: id,
              label: t(`cheer.msg.${id}`),
              group: t(`cheer.cat.${category}`),
            }))}
          />
        </Labelled>
        <Ticked label={t('cheer.dialog.deliver')} checked={deliver} onChange={setDeliver} />
        {deliver && (
          <Labelled text={t('cheer.dialog.face')}>
            <Dropdown
              value={face}
              onChange={(next) => setFace(next as Emotion)}
              ariaLabel={t('cheer.dialog.face')}
              options={EMOTIONS.map((one) => ({
                value: one,
                label: t(`cheer.face.${one}`),
                preview: <Blob mood="idle" size={22} expression={one} still />,
              }))}
            />
          </Labelled>
        )}
      </div>
      <footer>
        {locale !== lang && (
          <p className="muted">
            <PrivateLine render={(p) => t('cheer.langNote', { name: p(name), lang: words })} />
          </p>
        )}
        <SendButton from={from} busy={busy} onSend={send} />
      </footer>
      <CheerHistory friendshipId={id} friendName={name} />
    </FriendDialogShell>
  );
}

function Labelled({ text, children }: { text: React.ReactNode; children: React.ReactNode }) {
  const id = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would be named twice.
    <div className="cheer-choice" role="group" aria-labelledby={id}>
      <span id={id}>{text}</span>
      {children}
    </div>
  );
}

interface SendButtonProps {
  /** When the next cheer may go. */
  from?: string;
  busy: boolean;
  onSend: () => void;
}

function SendButton({ from, busy, onSend }: SendButtonProps) {
  const t = useT();
  const end = Date.parse(from ?? '') || 0;
  const [waits, setWaits] = useState(end > Date.now());
  const left = Math.max(0, end - useTickingNow(waits, 1000));
  if (waits !== left > 0) setWaits(left > 0);
  return (
    <Button look="main" busy={busy} disabled={left > 0} onClick={onSend}>
      {!busy && <Icon name={left > 0 ? 'clock_time' : 'thumbs_up'} size={16} />}
      {left > 0 ? t('cheer.cooldown', { time: fmtCountdown(t, left) }) : t('cheer.send')}
    </Button>
  );
}
