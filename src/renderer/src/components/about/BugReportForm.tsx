/*
 * Shows the feedback draft that lives in the shared feedback store, so the text and pictures
 * survive when this form is unmounted. Edits, pasted pictures and picked files go through the same
 * store function, which also saves them. The store's status decides what is drawn: the form, the
 * form with an error above its files, or the thanks. While a draft is being read or sent, the form
 * is locked against changes.
 */
import { type ClipboardEvent, type FormEvent, useEffect, useRef } from 'react';
import type { BugReportFile } from '../../../../bridge/bugReports';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { useKeptFocus } from '../kit/useKeptFocus';
import { MAX_FILES, PICTURES, picturesIn, readPictures } from './attachments';
import { changeFeedback, closeFeedback, openFeedback, sendFeedback, useFeedback } from './feedback';

/**
 * Counted in characters by the text field itself, for typed and pasted words alike.
 */
const MAX_LENGTH = 5000;

/** A bug, a wish or an idea, with pictures, to the makers. */
export function BugReportForm({ version }: { version: string }) {
  const t = useT();
  // Has three outcomes: null while the account is unknown, an empty string for a guest or an
  // account without an id, and otherwise the id as text. The effect below relies on null being
  // different from empty.
  const user = useTovrin(({ account }) => account && `${(account.signedIn && account.id) || ''}`);
  const { message, files, status } = useFeedback();
  const sending = status === 'sending';
  const locked = sending || status === 'reading';
  useEffect(() => {
    // Until it is known who is here, it may be the one who has written something.
    if (user !== null) void openFeedback(user);
  }, [user]);
  // The store function is returned as the cleanup, so it runs when the form goes away. A result
  // such as "sent" or an error is then not shown at the next opening, while a send or read in
  // progress keeps its status.
  useEffect(() => closeFeedback, []);

  const add = async (picked: Promise<BugReportFile[]>) => {
    const more = await picked;
    // Takes the files from the store after the wait, because some may have been added or removed
    // while the pictures were being read. The list is cut from the end: three files plus eight new
    // ones leave the first seven of the new.
    changeFeedback({ files: [...useFeedback.getState().files, ...more].slice(0, MAX_FILES) });
  };
  const paste = (event: ClipboardEvent) => {
    const pictures = picturesIn(event.clipboardData);
    // Plain text takes this way out, and the browser inserts it as usual.
    if (pictures.length === 0) return;
    event.preventDefault();
    // While locked, the paste has already been stopped above, so the pictures are dropped and
    // nothing is inserted in their place.
    if (!locked) void add(readPictures(pictures, 'pasted'));
  };
  const send = (event: FormEvent) => {
    event.preventDefault();
    // The check is repeated here because a form can be submitted without going through its button.
    // Words made only of spaces do not count as a message, even with pictures attached.
    if (message.trim() && !locked) void sendFeedback(version);
  };

  // The key changes when the thanks replace the form and when the number of files changes, the
  // moments at which the focused button may vanish. The elements marked data-next are where focus
  // is expected to land then.
  const kept = useKeptFocus(`${status === 'sent'} ${files.length}`);
  return (
    <div {...kept}>
      {status === 'sent' ? (
        <div className="thanks" role="status">
          <p>{t('bug.thanks')}</p>
          <Button size="sm" onClick={closeFeedback} data-next>
            {t('bug.f.another')}
          </Button>
        </div>
      ) : (
        <form onSubmit={send}>
          <h3>{t('bug.title')}</h3>
          <p className="about-small">{t('bug.intro')}</p>
          <textarea
            className="field"
            rows={4}
            maxLength={MAX_LENGTH}
            placeholder={t('bug.f.messageHint')}
            aria-label={t('bug.title')}
            value={message}
            readOnly={locked}
            onChange={({ target }) => changeFeedback({ message: target.value })}
            onPaste={paste}
            data-next
          />
          <p className="about-small">{t('bug.f.attachmentsHint')}</p>
          {(status === 'bug.f.error' || status === 'ai.test.signInFirst') && (
            <p className="text-danger text-xs" role="alert">
              {t(status)}
            </p>
          )}
          <div className="files">
            <FilePicker locked={locked} onPick={(picked) => void add(readPictures(picked, 'image'))} />
            <Files
              files={files}
              locked={locked}
              onRemove={(file) => changeFeedback({ files: files.filter((other) => other !== file) })}
            />
            <Button type="submit" look="main" busy={sending} disabled={!message.trim()}>
              {t(sending ? 'bug.f.sending' : 'bug.f.submit')}
            </Button>
          </div>
        </form>
      )}
    </div>
  );
}

/**
 * The real file input is hidden, and the icon button clicks it through the ref, so the look is
 * ours and the dialog is the browser's.
 */
function FilePicker({ locked, onPick }: { locked: boolean; onPick: (files: File[]) => void }) {
  const t = useT();
  const input = useRef<HTMLInputElement>(null);
  return (
    <>
      <IconButton
        label={t('bug.f.attachmentsHint')}
        icon="backgrounds"
        className="round soft"
        disabled={locked}
        onClick={() => input.current?.click()}
      />
      <input
        ref={input}
        type="file"
        accept={PICTURES}
        multiple
        hidden
        onChange={({ target }) => {
          // The spread copies the files into an array before the value is emptied, since emptying
          // it also clears the input's own list.
          onPick([...(target.files ?? [])]);
          // So that the same file can be picked again.
          target.value = '';
        }}
      />
    </>
  );
}

interface FilesProps {
  files: readonly BugReportFile[];
  locked: boolean;
  onRemove: (file: BugReportFile) => void;
}

/**
 * Removal hands back the file object itself and not its name, so two pictures with one name stay
 * distinct. Sizes are rounded to whole kilobytes: 1536 bytes show as 2, and 500 bytes as 0.
 */
function Files({ files, locked, onRemove }: FilesProps) {
  const t = useT();
  if (files.length === 0) return null;
  return (
    <ul>
      {files.map((file, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: several may have one name, and they keep nothing.
        <li key={at} className="file">
          <span className="cut">{file.name}</span>
          <small className="num">
            {Math.round(file.data.length / 1024)} {t('unit.kb')}
          </small>
          <IconButton label={t('bug.f.remove')} disabled={locked} onClick={() => onRemove(file)}>
            <Icon name="close" size={12} />
          </IconButton>
        </li>
      ))}
    </ul>
  );
}
