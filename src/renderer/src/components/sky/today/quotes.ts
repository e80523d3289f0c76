/*
 * Keeps one quotation for a day under a storage key of each account, and hands it to whichever
 * component shows that day. `useDayQuote` reads the kept record first and asks the service only
 * for a discovered day that has none. The answer goes through `freezeQuote`, which reads the
 * record again, so that a quotation kept in the meantime wins over the new one.
 */
import { useEffect, useState } from 'react';
import { type AccountView, accountIdentity } from '../../../../../shared/account';
import { type Day, isDay } from '../../../../../shared/days';
import { isRecord } from '../../../../../shared/read';
import type { SkyDay, SkyQuote } from '../../../../../shared/sky/sky';
import { useTovrin } from '../../../store/index';
import { cache, readKeptRecord } from '../../../store/kept';

/**
 * The quotations that came with the days that were found. The first answer of a day stays, whatever the service says
 * later. Each account has its own, and so has the guest.
 */

export type DayQuote = Omit<SkyQuote, 'quoteId'>;
export type Quotes = Readonly<Record<Day, DayQuote>>;

const KEY = 'tovrin.constellationQuotes';
const MAX_DAYS = 400;

const storeKey = (scope: string): string => (scope ? `${KEY}:${scope}` : KEY);

const isTextOrNull = (value: unknown): value is string | null => value === null || typeof value === 'string';

const isQuote = (value: unknown): value is DayQuote =>
  isRecord(value) && typeof value.name === 'string' && isTextOrNull(value.text) && isTextOrNull(value.author);

/**
 * Entries with a malformed day or quote are dropped one by one, so a bad one does not cost the
 * rest. The next write by `freezeQuote` then leaves them out for good.
 */
export const readQuotes = (scope: string): Quotes =>
  Object.fromEntries(
    Object.entries(readKeptRecord(storeKey(scope))).filter(
      (entry): entry is [Day, DayQuote] => isDay(entry[0]) && isQuote(entry[1]),
    ),
  );

/** Answers what is kept then. */
export function freezeQuote(scope: string, date: Day, { name, text, author }: DayQuote): DayQuote {
  const quotes = readQuotes(scope);
  const frozen = quotes[date];
  if (frozen) return frozen;
  // Copies the three fields by name, because the answer may carry more at run time than its type
  // tells.
  const quote = { name, text, author };
  // Days compare as text, earliest first, so the slice below drops the earliest dates: with 401
  // days the first one goes.
  const days = Object.entries({ ...quotes, [date]: quote }).sort(([one], [other]) => (one < other ? -1 : 1));
  cache(storeKey(scope), JSON.stringify(Object.fromEntries(days.slice(-MAX_DAYS))));
  return quote;
}

const scopeOf = (account: AccountView | null): string =>
  account?.signedIn ? accountIdentity(account.email, account.id) : '';

/** Whose quotes are shown. */
export const useQuoteScope = (): string => useTovrin((state) => scopeOf(state.account));

/** The quotation of a day, once it is found. */
export function useDayQuote(day: Pick<SkyDay, 'date' | 'discovered'> | null): DayQuote | null {
  const scope = useQuoteScope();
  const [quote, setQuote] = useState<DayQuote | null>(null);
  const date = day?.date;
  const discovered = day?.discovered === true;
  useEffect(() => {
    const frozen = date === undefined ? undefined : readQuotes(scope)[date];
    setQuote(frozen ?? null);
    // A kept quote is final and an undiscovered day has none to show yet, so neither leads to a
    // request.
    if (date === undefined || frozen || !discovered) return;
    let wanted = true;
    const ask = async () => {
      const answer = await window.api.constellationMeta.quote(date);
      if (answer && wanted) setQuote(freezeQuote(scope, date, answer));
    };
    // A failed request leaves null on show; the next attempt comes when the scope, the date or
    // `discovered` changes, or on a new mount.
    ask().catch(() => undefined);
    return () => {
      // An answer that comes after the day or the account has changed is neither shown nor stored.
      wanted = false;
    };
  }, [scope, date, discovered]);
  return quote;
}
