import { isNumber, numeric, record } from '../../shared/read';
import type { Manner } from '../service/forward';

/** How calls about friends, strangers and shared skies fail. */
export const socialManner: Manner = {
  signIn: 'I18N::error.signInFriends',
  detail({ message, reason }, { status, headers, body }, path) {
    if (status === 429 && path.startsWith(GUEST_DOOR) && STRANGER_LIMITS.includes(reason)) {
      const { retry_after: wait } = record(body);
      const seconds = isNumber(wait) ? wait : numeric(headers.get('retry-after'));
      return `STRANGER_LIMIT::${reason}::${seconds > 0 && isNumber(seconds) ? Math.round(seconds) : 0}`;
    }
    return message || (reason && NAMES_RULES.test(path) ? `I18N::coop.refusal.${reason}` : '');
  },
};

/** Where strangers without an account are matched. */
const GUEST_DOOR = '/api/stranger/guest/';

/** The limits that the service sets for each network address. */
const STRANGER_LIMITS = ['guest_address_minute', 'guest_address_day', 'guest_address_waiting'];

/** Where shared skies are asked for and answered, the service names the rule that was broken. */
const NAMES_RULES = /^\/api\/coop|^\/api\/groups\/\d+\/coop$/;
