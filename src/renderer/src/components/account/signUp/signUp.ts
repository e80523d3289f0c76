import { useState } from 'react';
import type { SignupFailure } from '../../../../../shared/account';
import { useT } from '../../../useT';
import { enter, type SignedIn } from '../enter';
import { useRequest } from '../request';
import { canCreateAccount, looksLikeEmail } from '../rules';
import { useSentCode } from '../sentCode';

interface Refusals {
  email?: string;
  code?: string;
  name?: string;
  /** There is an account with this address. */
  exists?: boolean;
  /** The service makes no accounts from inside the program. */
  unavailable?: boolean;
  /** A fault that belongs to no field. */
  status?: string;
}

/**
 * Making an account
 *
 *   address ── send ──▶ code ── verify ──▶ name and terms ── create ──▶ signed in
 *      ▲                 │                      │
 *      └─── another ─────┴── took too long ─────┘
 */
export function useSignUp(onSignedIn?: (account: SignedIn) => void) {
  const t = useT();
  const [step, setStep] = useState<'email' | 'code' | 'about'>('email');
  const [email, setEmail] = useState('');
  const [code, setCode] = useState('');
  const [signupToken, setToken] = useState('');
  const [firstName, setFirstName] = useState('');
  const [lastName, setLastName] = useState('');
  const [accepted, setAccepted] = useState(false);
  const { busy, ask } = useRequest<'send' | 'verify' | 'create'>();
  const [refused, setRefused] = useState<Refusals>({});
  const sent = useSentCode('email');
  const { account } = window.api;

  function fail(code: SignupFailure | undefined, text?: string): void {
    if (code === 'unavailable') setRefused({ unavailable: true });
    else if (code === 'throttled') setRefused({ status: text || t('signup.error.tooMany') });
    else if (code === 'network' || code === 'timeout' || code === 'server')
      setRefused({ status: t(`account.error.${code}`) });
    else setRefused({ status: t('signup.error.unknown') });
  }

  return {
    step,
    email,
    code,
    firstName,
    lastName,
    accepted,
    busy,
    refused,
    sent,
    setLastName,
    setAccepted,
    changeEmail(email: string) {
      setEmail(email);
      setRefused(({ email, exists, ...others }) => others);
    },
    changeCode(code: string) {
      setCode(code);
      setRefused(({ code, ...others }) => others);
    },
    changeFirstName(name: string) {
      setFirstName(name);
      setRefused(({ name, ...others }) => others);
    },
    /** Back to the address, for another. */
    startOver() {
      setRefused({});
      setCode('');
      sent.endWait();
      setStep('email');
    },

    send() {
      if (busy) return;
      setRefused({});
      if (!email.trim()) return setRefused({ email: t('account.error.emailMissing') });
      if (!looksLikeEmail(email)) return setRefused({ email: t('signup.error.emailInvalid') });
      void ask('send', account.signupRequestEmail(email), (answer) => {
        if (answer?.ok) {
          setCode('');
          sent.noteSent();
          setStep('code');
        } else if (answer?.code === 'exists' || answer?.code === 'invalid') {
          // It is said where the address stands, also when a code was asked for once more.
          setStep('email');
          setRefused(
            answer.code === 'exists' ? { exists: true } : { email: answer.message || t('signup.error.emailInvalid') },
          );
        } else fail(answer?.code, answer?.message);
      });
    },
    verify(full = code) {
      if (busy) return;
      setRefused({});
      if (!full) return setRefused({ code: t('account.error.codeMissing') });
      void ask('verify', account.signupVerifyEmail(email, full), (answer) => {
        if (answer?.ok && answer.signupToken) {
          setToken(answer.signupToken);
          setStep('about');
        } else if (answer?.code === 'usedUp' || answer?.code === 'otp') {
          if (sent.noteRefused(answer.code === 'usedUp')) setCode('');
          else setRefused({ code: t('account.error.otp') });
        } else fail(answer?.code);
      });
    },
    create() {
      if (busy) return;
      setRefused({});
      if (!firstName.trim()) return setRefused({ name: t('signup.error.firstName') });
      if (!canCreateAccount(firstName, accepted)) return;
      const newcomer = { signupToken, email, firstName, lastName, accepted };
      void ask('create', account.signupComplete(newcomer), (result) => {
        if (result?.ok) enter(result.account, onSignedIn);
        else if (result?.signupCode === 'name') setRefused({ name: result.message });
        else if (result?.signupCode === 'expired') {
          setToken('');
          setStep('email');
          setRefused({ status: t('signup.error.expired') });
        } else fail(result?.signupCode);
      });
    },
  };
}
