import { type ClipboardEvent, type FormEvent, useRef, useState } from 'react';
import type { BugReportFile } from '../../../../bridge/bugReports';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { useKeptFocus } from '../kit/useKeptFocus';
import { MAX_FILES, PICTURES, picturesIn, readPictures } from './attachments';

const MAX_LENGTH = 5000;

/** Why it was not sent, or how far it is. */
type Status = 'idle' | 'sending' | 'sent' | 'bug.f.error' | 'ai.test.signInFirst';

/** A bug, a wish or an idea, with pictures, to the makers. */
export function BugReportForm({ version }: { version: string }) {
  const t = useT();
  const [message, setMessage] = useState('');
  const [files, setFiles] = useState<readonly BugReportFile[]>([]);
  const [status, setStatus] = useState<Status>('idle');
  const sending = status === 'sending';

  const add = async (picked: Promise<BugReportFile[]>) => {
    const more = await picked;
    setFiles((files) => [...files, ...more].slice(0, MAX_FILES));
  };
  const paste = (event: ClipboardEvent) => {
    const pictures = picturesIn(event.clipboardData);
    if (pictures.length === 0) return;
    event.preventDefault();
    if (!sending) void add(readPictures(pictures, 'pasted'));
  };
  const send = async (event: FormEvent) => {
    event.preventDefault();
    if (!message.trim() || sending) return;
    setStatus('sending');
    const report = { message: message.trim(), files: [...files], appVersion: version };
    const taken = await window.api.bugReports.submit(report).catch(() => false);
    const guest = useTovrin.getState().account?.signedIn === false;
    setStatus(taken ? 'sent' : guest ? 'ai.test.signInFirst' : 'bug.f.error');
    if (!taken) return;
    setMessage('');
    // A picture that was still being read has not been sent.
    setFiles((now) => now.filter((file) => !files.includes(file)));
  };

  const kept = useKeptFocus(`${status === 'sent'} ${files.length}`);
  return (
    <div {...kept}>
      {status === 'sent' ? (
        <div className="thanks" role="status">
          <p>{t('bug.thanks')}</p>
          <Button size="sm" onClick={() => setStatus('idle')} data-next>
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
            readOnly={sending}
            onChange={({ target }) => setMessage(target.value)}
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
            <FilePicker locked={sending} onPick={(picked) => void add(readPictures(picked, 'image'))} />
            <Files
              files={files}
              locked={sending}
              onRemove={(file) => setFiles(files.filter((other) => other !== file))}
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
