import type { AccountCallResult } from '../../shared/account';
import { type Json, text } from '../../shared/read';
import type { Account } from './account';
import { type Ask, refused } from './calls';

/** The user's keys to the account: its password, and a code after it. */
export interface Security {
  /** Mails a code to somebody who may not know their password, or has none. */
  requestPasswordCode(): Promise<AccountCallResult>;
  setPassword(code: string, password: string): Promise<AccountCallResult>;
  requestTwoFactorCode(channel: string): Promise<AccountCallResult>;
  enableTwoFactor(channel: string, code: string): Promise<AccountCallResult>;
  disableTwoFactor(password: string): Promise<AccountCallResult>;
}

export function createSecurity({ ask, account }: { ask: Ask; account: Pick<Account, 'refresh'> }): Security {
  /** The page draws the account as it is after the change. */
  async function change(method: 'POST' | 'DELETE', path: string, body: Json, fields?: string[]) {
    const reply = await ask({ method, path, body });
    if (!reply.ok) return refused(reply, { fields });
    await account.refresh();
    return { ok: true };
  }

  return {
    async requestPasswordCode() {
      const reply = await ask({ path: '/api/account/password/code', body: {} });
      if (!reply.ok) return refused(reply, { fields: ['code'] });
      return { ok: true, channel: text(reply.body.channel) || undefined };
    },
    setPassword: (code, password) =>
      change('POST', '/api/account/password', { code, password, password_confirmation: password }, [
        'code',
        'password',
      ]),
    async requestTwoFactorCode(channel) {
      const reply = await ask({ path: '/api/account/2fa/code', body: { channel } });
      return reply.ok ? { ok: true } : refused(reply);
    },
    enableTwoFactor: (channel, code) => change('POST', '/api/account/2fa', { channel, code }),
    disableTwoFactor: (password) => change('DELETE', '/api/account/2fa', { password }),
  };
}
