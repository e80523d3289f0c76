import type { Lang } from '../../../i18n/languages';

interface Parts {
  /** The language that the account has now. */
  ask(): Promise<unknown>;
  /** The user has chosen this one elsewhere. */
  adopt(lang: unknown): void;
}

const ECHO_MS = 30_000;
const MARGIN_MS = 1000;

/**
 * The language that this device tells the account comes back as news, maybe after the user has changed it again: for a
 * while nobody can say whether such news is from elsewhere. Then the account is asked.
 */
export function createLocaleEcho({ ask, adopt }: Parts) {
  const sentAt = new Map<unknown, number>();
  let check: ReturnType<typeof setTimeout> | undefined;

  /** How long what was sent may still come back. */
  function echoMs(): number {
    const left = Math.max(0, ...sentAt.values()) + ECHO_MS - Date.now();
    return Math.max(0, left);
  }

  function askLater(): void {
    clearTimeout(check);
    check = setTimeout(async () => {
      const lang = await ask().catch(() => undefined);
      // The user may have chosen another one while the account was asked.
      if (echoMs() > 0) askLater();
      else adopt(lang);
    }, echoMs() + MARGIN_MS);
  }

  return {
    noteSent: (lang: Lang) => void sentAt.set(lang, Date.now()),
    /** The account has another language now. */
    hear(lang: unknown): void {
      const isOwn = Date.now() - (sentAt.get(lang) ?? Number.NEGATIVE_INFINITY) <= ECHO_MS;
      if (isOwn) askLater();
      else adopt(lang);
    },
  };
}
