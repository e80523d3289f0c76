/*
 * Draws the deletion of the account as one dialog whose content changes with the step.
 * `useDeletion` holds the state and makes the requests; the dialog calls it once and hands the
 * result to the component that `STEPS` has for the current step. While a request is under way the
 * dialog refuses to close, so its answer still finds somebody to tell. Closing goes through the
 * `close` that `OriginDialog` passes to its content.
 */
import { type ReactNode, useRef } from 'react';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { formatUpdateBy } from '../../global/clientCompat';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import type { IconName } from '../../kit/icons';
import { OriginDialog } from '../../kit/OriginDialog';
import { OtpInput } from '../../kit/OtpInput';
import { PrivateLine } from '../../kit/Private';
import { Remark } from '../../kit/Remark';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { Resend } from '../Resend';
import { showCodeSpent } from '../sentCode';
import { Told } from '../Told';
import { useDeletion } from './deletion';

/**
 * Serves both the text and the number of marks that `Days` draws. The date shown at the end comes
 * from the answer and is not counted from this.
 */
const GRACE_DAYS = 30;

/**
 * When the date cannot be formatted, the raw text is shown rather than nothing.
 */
const longDate = (iso: string, lang: string): string => formatUpdateBy(iso, lang) ?? iso;

/** Opens the dialog that deletes the account. */
export function DeleteAccountEntry({ onOpen }: { onOpen: () => void }) {
  const t = useT();
  return (
    <Button
      size="sm"
      className="-mr-3 bg-transparent font-medium text-danger hover:bg-danger/12"
      tip={t('account.deleteAccountHint')}
      onClick={() => onOpen()}
    >
      {t('account.deleteAccount')}
    </Button>
  );
}

/**
 * Tells what a deletion means, asks for a code, and then says until when it can be taken back. The account is signed out here
 * by then: draw it whether or not anybody is signed in.
 */
export function DeleteAccountDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  const deletion = useDeletion();
  const { step, busy } = deletion;
  // A ref, so that `beforeClose` reads the latest state whichever render's callback the dialog
  // calls.
  const waits = useRef(false);
  waits.current = busy !== null;
  // The key changes with whatever can replace or disable the focused control: the step, the start
  // and end of a request, and the code being used up. Sending a deletion, for example, turns "code
  // null false" into "code delete false".
  const kept = useKeptFocus(`${step} ${busy} ${deletion.sent.usedUp}`);
  // Only the last step has a title of its own.
  const title = t(step === 'done' ? 'account.delete.done.title' : 'account.delete.title');
  // The capital letter matters: JSX takes a lowercase name for an HTML element.
  const Step = STEPS[step];
  return (
    <OriginDialog onClose={onClose} beforeClose={() => !waits.current} z={70} className="max-w-113" ariaLabel={title}>
      {(close) => (
        <div className="deletion" {...kept}>
          <h2>{title}</h2>
          <Step deletion={deletion} close={close} />
        </div>
      )}
    </OriginDialog>
  );
}

interface StepProps {
  /**
   * Passed down and not fetched again: another call of the hook in a step would start with a state
   * of its own.
   */
  deletion: ReturnType<typeof useDeletion>;
  close: () => void;
}

/**
 * The keys have to match the values of `step` in `useDeletion`. The table stands outside the
 * component so that a step keeps its identity between renders; a component made anew on each
 * render would be mounted again and lose its focus.
 */
const STEPS = { planned: Planned, explain: Explain, code: Code, done: Done };

/** It was asked for before. */
function Planned({ deletion, close }: StepProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  // This step is chosen only if the date is there, so the fallback merely satisfies the type.
  const date = longDate(deletion.account?.scheduledForDeletionAt ?? '', lang);
  return (
    <>
      <p>{t('account.delete.already', { date })}</p>
      <footer>
        <Button onClick={close} data-next>
          {t('account.delete.close')}
        </Button>
      </footer>
    </>
  );
}

/**
 * Says in advance where the code will go: to the email if the account has one, else to the phone.
 * Once the service has pointed to the website, asking for a code is disabled and the link in
 * `Refusals` is the way on.
 */
function Explain({ deletion, close }: StepProps) {
  const t = useT();
  const { busy, account } = deletion;
  return (
    <>
      <ul>
        <Point icon="delete">{t('account.delete.what')}</Point>
        <Point icon="calendar">
          {t('account.delete.grace', { days: GRACE_DAYS })}
          <Days />
        </Point>
        <Point icon={account?.email ? 'email' : 'feedback'}>
          {account?.email ? (
            <PrivateLine render={(p) => t('account.delete.codeEmail', { email: p(account.email) })} />
          ) : (
            t('account.delete.codePhone')
          )}
        </Point>
      </ul>
      <Refusals deletion={deletion} />
      <footer>
        <Button look="bare" disabled={busy !== null} onClick={close}>
          {t('account.delete.keep')}
        </Button>
        <Button busy={busy === 'send'} disabled={deletion.websiteUrl !== ''} onClick={deletion.send} data-next>
          {t('account.delete.sendCode')}
        </Button>
      </footer>
    </>
  );
}

/**
 * The boxes are disabled during any request and once the code is used up. `Resend` is then the way
 * on, though it keeps the look of a link here. Nothing is sent when the last digit is typed:
 * deleting takes a press of the button.
 */
function Code({ deletion, close }: StepProps) {
  const t = useT();
  const { busy, sent, channel, minutes, account, error } = deletion;
  // Asking for a new code makes the dialog busy too, but only the deletion may change the label of
  // its button.
  const deleting = busy === 'delete';
  return (
    <>
      <p>
        {channel === 'email' ? (
          <PrivateLine render={(p) => t('account.delete.sentEmail', { email: p(account?.email), minutes })} />
        ) : (
          t('account.delete.sentPhone', { minutes })
        )}
      </p>
      <OtpInput
        value={deletion.code}
        onChange={deletion.changeCode}
        disabled={busy !== null || sent.usedUp}
        invalid={sent.usedUp || error !== ''}
      />
      {showCodeSpent(sent.usedUp, error !== '') && <Remark tone="wrong">{t('account.error.codeSpent')}</Remark>}
      <Refusals deletion={deletion} />
      <p className="text-xs">{t('account.delete.lastWarning')}</p>
      <footer>
        <Resend code={sent} look="link" busy={busy === 'send'} disabled={busy !== null} onClick={deletion.send} />
        <span>
          <Button look="bare" disabled={busy !== null} onClick={close}>
            {t('account.delete.keep')}
          </Button>
          <Button look="danger" busy={deleting} disabled={!deletion.canConfirm} onClick={deletion.confirm}>
            {t(deleting ? 'account.delete.deleting' : 'account.delete.confirm')}
          </Button>
        </span>
      </footer>
    </>
  );
}

/**
 * The date comes from `scheduledFor`, because the copy of the account in `deletion` is still the
 * one from before the request.
 */
function Done({ deletion, close }: StepProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  return (
    <>
      <p className="text-white">{t('account.delete.done.when', { date: longDate(deletion.scheduledFor, lang) })}</p>
      <Days />
      <p>{t('account.delete.done.cancel')}</p>
      <footer>
        <Button onClick={close} data-next>
          {t('account.delete.done.close')}
        </Button>
      </footer>
    </>
  );
}

/** Why the last request did not succeed. */
function Refusals({ deletion: { error, websiteUrl } }: Pick<StepProps, 'deletion'>) {
  // The two are independent: the way to the website stays while a later request clears or replaces
  // the error.
  const t = useT();
  return (
    <>
      {websiteUrl && (
        <Told
          action={
            <Button size="sm" onClick={() => window.api.app.openExternal(websiteUrl)}>
              {t('account.delete.openWebsite')}
            </Button>
          }
        >
          {t('account.delete.unavailable')}
        </Told>
      )}
      {error && <Remark tone="wrong">{error}</Remark>}
    </>
  );
}

const Point = ({ icon, children }: { icon: IconName; children: ReactNode }) => (
  <li>
    <Icon name={icon} size={18} />
    <span>{children}</span>
  </li>
);

/** The days until then, from today to the last. */
const Days = () => (
  <span className="grace-days" aria-hidden="true">
    {Array.from({ length: GRACE_DAYS }, (_, day) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a day is its place.
      <i key={day} />
    ))}
  </span>
);
