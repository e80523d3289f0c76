import { type ReactNode, useId, useRef, useState } from 'react';
import { useT } from '../../useT';
import { Button } from './Button';
import { CloseButton } from './CloseButton';
import { OriginDialog, type OriginDialogProps } from './OriginDialog';
import { Remark } from './Remark';

interface QuestionProps extends Pick<OriginDialogProps, 'z' | 'className' | 'backdropClassName'> {
  title: string;
  /** Tells the consequences. */
  children: ReactNode;
  /** Repeats the verb of the question. */
  yes: string;
  /** The text of the yes while its promise is open. */
  working?: string;
  no: string;
  /** Why the last yes has changed nothing. */
  error?: string | false;
  /**
   * Does what was asked; the question folds away meanwhile. It stays while a promise is open, for those who want to wait,
   * and stays for another try when that gives `false`.
   */
  // biome-ignore lint/suspicious/noConfusingVoidType: a handler that answers nothing is the usual one.
  onYes: () => void | Promise<boolean>;
  /** Stops drawing the question, however it was answered. */
  onClose: () => void;
  /** Takes no other answer while the promise is open: another device is about to stop. */
  holds?: boolean;
  /** Something is lost with a yes. */
  danger?: boolean;
  /** Only the two buttons answer; then a no may do something too. */
  onNo?: () => void;
}

/** Asks before something is done. The first focus is on the answer that loses nothing. */
export function Question({
  title,
  children,
  yes,
  working = yes,
  no,
  error,
  onYes,
  onClose,
  holds = false,
  danger,
  onNo,
  ...dialog
}: QuestionProps) {
  const t = useT();
  const body = useId();
  const [busy, setBusy] = useState(false);
  const waiting = useRef(false);

  const answer = async (close: () => void) => {
    const done = onYes();
    if (!done) return close();
    waiting.current = true;
    setBusy(true);
    const stays = await done
      .then((result) => result === false)
      .finally(() => {
        waiting.current = false;
        setBusy(false);
      });
    if (!stays) close();
  };

  return (
    <OriginDialog
      onClose={onClose}
      beforeClose={() => !(holds && waiting.current)}
      growOnly={onNo !== undefined}
      dismissOnBackdrop={!onNo}
      dataContextMenu={onNo !== undefined}
      ariaLabel={title}
      {...dialog}
    >
      {(close) => (
        <>
          <header>
            <h2>{title}</h2>
            {!onNo && <CloseButton onClick={close} />}
          </header>
          <p id={body}>{children}</p>
          {error && (
            <div className="mt-3">
              <Remark tone="wrong">{error}</Remark>
            </div>
          )}
          <footer>
            <Button
              look="bare"
              autoFocus={danger}
              aria-describedby={body}
              disabled={holds && busy}
              onClick={() => {
                onNo?.();
                close();
              }}
            >
              {/* What is under way is not taken back by closing. */}
              {busy && !holds && !onNo ? t('common.close') : no}
            </Button>
            <Button
              look={danger ? 'danger' : 'main'}
              autoFocus={!danger}
              aria-describedby={body}
              busy={busy}
              onClick={() => answer(close)}
            >
              {busy ? working : yes}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
