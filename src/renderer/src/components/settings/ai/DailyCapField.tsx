import { useEffect, useId, useRef, useState } from 'react';
import { AVG_TOKENS_PER_CALL, DAILY_CAP_MAX, DAILY_CAP_MIN } from '../../../../../shared/ai/settings';
import { plainDigits } from '../../../../../shared/digits';
import { numberFormat } from '../../../../../shared/locale';
import { clamp } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { InfoButton } from '../../kit/InfoButton';
import { isEnter } from '../../kit/keys';

interface DailyCapFieldProps {
  /** The user's choice. */
  value: number | undefined;
  /** The limit in force. */
  cap: number;
  onChange: (calls: number) => void;
}

const WRITE_MS = 300;

/** The number that the text begins with, as far as it can be one. */
function callsIn(text: string): number | null {
  const calls = Number.parseInt(plainDigits(text), 10);
  return Number.isNaN(calls) ? null : clamp(calls, DAILY_CAP_MIN, DAILY_CAP_MAX);
}

/** How often the provider may be asked in a day. */
export function DailyCapField({ value, cap, onChange }: DailyCapFieldProps) {
  const t = useT();
  const id = useId();
  const lang = useTovrin((state) => state.lang);
  const known = String(value ?? cap);
  const [text, setText] = useState(known);
  const [shown, setShown] = useState(known);
  if (known !== shown) {
    setShown(known);
    // A text that is being typed stays.
    if (callsIn(text) !== Number(known)) setText(known);
  }
  const write = useRef(() => {});
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const writeNow = () => {
    clearTimeout(timer.current);
    write.current();
    write.current = () => {};
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the last value is kept as the tab or window closes.
  useEffect(() => {
    const end = window.api.window.onFlushSaves(writeNow);
    return () => {
      end();
      writeNow();
    };
  }, []);

  const type = (text: string) => {
    setText(text);
    clearTimeout(timer.current);
    const calls = callsIn(text);
    write.current = () => calls !== null && onChange(calls);
    timer.current = setTimeout(writeNow, WRITE_MS);
  };
  const leave = () => {
    writeNow();
    setText(String(callsIn(text) ?? known));
  };
  const tokens = numberFormat(lang).format(cap * AVG_TOKENS_PER_CALL);
  return (
    <div className="card-line">
      <span className="beside-word">
        <label htmlFor={id}>{t('ai.dailyCap')}</label>
        <InfoButton
          label={t('ai.dailyCapHelp')}
          title={t('ai.dailyCap')}
          paragraphs={[
            t('ai.dailyCapDesc'),
            t('ai.dailyCapEstimate', { tokens, avg: AVG_TOKENS_PER_CALL }),
            t('ai.privacy'),
          ]}
        />
      </span>
      <span className="field cap-field">
        <input
          id={id}
          className="num"
          inputMode="numeric"
          value={text}
          onChange={({ target }) => type(target.value)}
          onKeyDown={(event) => isEnter(event) && event.currentTarget.blur()}
          onBlur={leave}
        />
      </span>
    </div>
  );
}
