import { type FormEvent, Fragment, type ReactNode, useId, useRef, useState } from 'react';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Remark } from '../kit/Remark';
import { SurveyDrawer } from './SurveyDrawer';

interface SurveyProps {
  /** It is due, and waits for its answer. */
  open: boolean;
  title: string;
  about?: string;
  /** The user has asked for it: it opens at once. */
  asked?: boolean;
  /** The choice. */
  children?: ReactNode;
  /** The field for words; without it, only the choice shows. */
  comment?: Comment | readonly Comment[];
  /** There is something to send. */
  ready: boolean;
  submit: string;
  thanks: string;
  /** Said where it did not arrive. */
  failed?: string;
  /** Whether it arrived. An answer that did not stays in the drawer, to be sent again. */
  send: () => Promise<boolean>;
  /** The user does not answer, or has read the thanks: the typed words are forgotten. */
  onDismiss: () => void;
  onDone: () => void;
}

export interface Comment {
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  maxLength: number;
  rows?: number;
  /** Above it; otherwise only the placeholder says what it is for. */
  label?: string;
}

/** A question to the user, with its answer on the way to the service. */
export function Survey(props: SurveyProps) {
  const { open, title, about, asked, children, comment = [], ready, submit, thanks, send, onDismiss, onDone } = props;
  const t = useT();
  const { failed = t('bug.f.error') } = props;
  const id = useId();
  const [step, setStep] = useState<'asking' | 'sending' | 'failed' | 'sent'>('asking');
  // The next one who is asked has sent nothing yet.
  if (!open && step === 'failed') setStep('asking');
  /** A user who closes the drawer does not wait for the answer. */
  const attempt = useRef(0);
  const end = (then: () => void) => () => {
    attempt.current += 1;
    setStep('asking');
    then();
  };
  const answer = async (event: FormEvent, finish: (thanks: string) => void) => {
    event.preventDefault();
    if (!ready || step === 'sending') return;
    attempt.current += 1;
    const mine = attempt.current;
    setStep('sending');
    const taken = await send().catch(() => false);
    if (mine !== attempt.current) return;
    setStep(taken ? 'sent' : 'failed');
    if (taken) finish(thanks);
  };
  return (
    <SurveyDrawer
      open={open || step === 'sending' || step === 'sent'}
      title={title}
      asked={asked}
      onDismiss={end(onDismiss)}
      onDone={end(onDone)}
    >
      {(finish) => (
        <form className="survey" onSubmit={(event) => void answer(event, finish)}>
          {about && <p>{about}</p>}
          {children}
          {[comment].flat().map(({ value, onChange, placeholder, maxLength, rows = 3, label }, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: they keep their places.
            <Fragment key={at}>
              {label && <label htmlFor={`${id}${at}`}>{label}</label>}
              <textarea
                id={`${id}${at}`}
                className="field"
                rows={rows}
                maxLength={maxLength}
                placeholder={placeholder}
                aria-label={label ? undefined : placeholder}
                value={value}
                readOnly={step === 'sending'}
                onChange={({ target }) => onChange(target.value)}
              />
            </Fragment>
          ))}
          {step === 'failed' && <Remark tone="wrong">{failed}</Remark>}
          <footer>
            <Button type="submit" look="main" disabled={!ready} busy={step === 'sending'}>
              {submit}
            </Button>
          </footer>
        </form>
      )}
    </SurveyDrawer>
  );
}

interface ChoiceProps<Value> {
  label: string;
  className: string;
  options: readonly { value: Value; label: string; shows?: ReactNode }[];
  value: Value | null;
  onChange: (value: Value) => void;
}

/** One of several, with the keyboard as everywhere: arrows choose. */
export function Choice<Value extends string | number>({
  label,
  className,
  options,
  value,
  onChange,
}: ChoiceProps<Value>) {
  const name = useId();
  return (
    <div className={`choice ${className}`} role="radiogroup" aria-label={label}>
      {options.map(({ value: own, label, shows = label }) => (
        <label key={own}>
          <input
            type="radio"
            className="sr-only"
            name={name}
            aria-label={label}
            checked={own === value}
            onChange={() => onChange(own)}
          />
          {shows}
        </label>
      ))}
    </div>
  );
}
