/*
 * Fetches one mail by its id and shows it in a dialog. The answer goes through `readMailCopy` into
 * the state, from which the title, the recipient and `Body` are drawn. On air the subject and the
 * recipient are masked in their lines, while `Body` hides the text of the mail as a whole until
 * the user reveals it.
 */
import { useEffect, useState } from 'react';
import { BRAND_PET } from '../../../../../../shared/pet/look';
import type { Id } from '../../../../../../shared/read';
import { useT } from '../../../../useT';
import { CloseButton } from '../../../kit/CloseButton';
import { MASK, useMask, useStreamerMode, useUnmask } from '../../../kit/mask';
import { OriginDialog } from '../../../kit/OriginDialog';
import { EyeButton, PrivateLine } from '../../../kit/Private';
import { Skeleton } from '../../../kit/Skeleton';
import { PetAvatar } from '../../../pet/PetAvatar';
import { MailBlocks } from './MailBlocks';
import { type MailCopy, readMailCopy } from './mail';

interface MailCopyDialogProps {
  id: Id;
  onClose: () => void;
}

/** A mail of ours, read in the program. */
export function MailCopyDialog({ id, onClose }: MailCopyDialogProps) {
  const t = useT();
  const mask = useMask();
  // `undefined` while the answer is awaited, "failed" if the call was refused, else the mail. The
  // three parts of the body each test for one of these.
  const [mail, setMail] = useState<MailCopy | 'failed'>();
  useEffect(() => {
    // Belongs to this run of the effect alone. If the id changes while a call is under way, its
    // late answer finds `true` here and is dropped, so it cannot replace the newer mail.
    let late = false;
    // Takes the former mail off the screen at once, so that it is not read as the one now asked
    // for.
    setMail(undefined);
    window.api.mail.show(id).then(
      (answer) => late || setMail(readMailCopy(answer)),
      () => late || setMail('failed'),
    );
    return () => {
      late = true;
    };
  }, [id]);
  // From here on a failure looks like a mail not yet there: the general title is shown and the
  // parts that need a copy are left out. Just the alert tells the two apart.
  const copy = mail === 'failed' ? undefined : mail;
  const subject = copy?.subject;
  return (
    <OriginDialog
      onClose={onClose}
      z={80}
      ariaLabel={subject ? mask(subject) : t('mail.copy.title')}
      className="mail-copy"
    >
      {(close) => (
        <>
          <header>
            <span className="mail-from">
              <b>Tovrin</b>
              <PetAvatar pet={BRAND_PET} name="Tovrin" size={34} />
            </span>
            <CloseButton onClick={close} />
          </header>
          <div className="mail-title">
            <h2 className="cut">{subject ? <PrivateLine render={(p) => p(subject)} /> : t('mail.copy.title')}</h2>
            {copy?.sentTo && <PrivateLine render={(p) => t('mail.copy.sentTo', { email: p(copy.sentTo) })} />}
          </div>
          {/* biome-ignore lint/a11y/noNoninteractiveTabindex: without it the keyboard could not scroll a long mail. */}
          <div className="mail-body" tabIndex={0}>
            {mail === 'failed' && <p role="alert">{t('mail.copy.failed')}</p>}
            {!mail && <Waiting />}
            {copy && <Body copy={copy} onLeave={onClose} />}
          </div>
          {copy && !copy.expired && <small>{t('mail.copy.replyNote')}</small>}
        </>
      )}
    </OriginDialog>
  );
}

const Waiting = () => (
  <div role="status" aria-busy aria-label={useT()('common.loading')} className="grid gap-3">
    {['w-2/3', 'w-full', 'w-full', 'w-1/2'].map((width, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they are always the same.
      <Skeleton key={at} className={`h-4 ${width}`} rounded={6} />
    ))}
  </div>
);

/**
 * The hooks stand before the early returns because React needs them in the same order on each
 * drawing.
 */
function Body({ copy: { expired, blocks, text }, onLeave }: { copy: MailCopy; onLeave: () => void }) {
  const t = useT();
  const live = useStreamerMode();
  const { revealed, toggle } = useUnmask(live);
  // Comes before the check for an empty mail, since one that is kept no longer may have no content
  // left and would be called empty. Neither sentence holds anything of the mail, so neither needs
  // hiding.
  if (expired) return <p>{t('mail.copy.expired')}</p>;
  // Plain text counts as content: a mail without blocks is drawn from `text` below, and blocks win
  // where both are there.
  if (blocks.length === 0 && !text) return <p>{t('mail.copy.empty')}</p>;
  // Off air this is false whatever `revealed` says. When it is true, the blocks are not drawn at
  // all, so they are not in the page behind the mask.
  const hidden = live && !revealed;
  return (
    <div data-private={live || undefined}>
      {hidden && (
        <span role="img" aria-label={t('streamer.hidden')}>
          {MASK}
        </span>
      )}
      {live && <EyeButton revealed={revealed} onToggle={toggle} />}
      {!hidden && (blocks.length > 0 ? <MailBlocks blocks={blocks} onLeave={onLeave} /> : <pre>{text}</pre>)}
    </div>
  );
}
