/*
 * Shows how far a new password has come while it is typed, and whether its repetition matches.
 * PasswordChecklist runs passwordChecks once per render and takes both the strength bar and the
 * list of rules from that one result, while PasswordMatchHint compares its two strings. Neither
 * keeps state or holds anything back: the form that owns the values decides whether they may be
 * sent.
 */
import type { CSSProperties } from 'react';
import type { CatalogKey } from '../../../../../i18n/translate';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { MIN_PASSWORD, passwordChecks } from '../rules';

const RULES: readonly [check: keyof ReturnType<typeof passwordChecks>, text: CatalogKey & `pw.rule.${string}`][] = [
  ['length', 'pw.rule.length'],
  ['mixed', 'pw.rule.mixedCase'],
  ['number', 'pw.rule.number'],
];

const SIGNS = { pass: 'check', fail: 'close', empty: 'todo_circle' } as const;
/**
 * The index is the number of rules passed, 0 to 3, so this needs one entry more than RULES. Two
 * passed rules light the first two bars in var(--bar-medium), whichever two they are.
 */
const STRENGTH = ['transparent', 'var(--color-danger)', 'var(--bar-medium)', 'var(--color-success)'];

/** How far a new password has come. */
export function PasswordChecklist({ value }: { value: string }) {
  const t = useT();
  const checks = passwordChecks(value);
  const passing = RULES.filter(([check]) => checks[check]).length;
  return (
    <div className="password-rules">
      <div className="strength" style={{ '--strength': STRENGTH[passing] } as CSSProperties} aria-hidden="true">
        {RULES.map(([check], nth) => (
          <i key={check} className={nth < passing ? 'is-on' : ''} />
        ))}
      </div>
      <ul>
        {RULES.map(([check, text]) => {
          // An unmet rule fails only once something is typed; in an empty field it stays neutral.
          const state = checks[check] ? 'pass' : value ? 'fail' : 'empty';
          return (
            <li key={check} className={`is-${state}`}>
              <Icon name={SIGNS[state]} size={14} strokeWidth={2.2} />
              <span className="num">
                {t(text)}
                {check === 'length' && value && ` (${value.length} / ${MIN_PASSWORD})`}
              </span>
            </li>
          );
        })}
      </ul>
    </div>
  );
}

interface PasswordMatchHintProps {
  password: string;
  confirmation: string;
}

export function PasswordMatchHint({ password, confirmation }: PasswordMatchHintProps) {
  const t = useT();
  const same = password === confirmation;
  // Two empty fields are equal too, and must not be praised as a match.
  if (!confirmation) return null;
  return (
    <p className={`remark is-${same ? 'good' : 'wrong'}`} role="status">
      <Icon name={same ? 'check' : 'close'} size={14} strokeWidth={2.2} />
      {t(same ? 'pw.match' : 'pw.noMatch')}
    </p>
  );
}
