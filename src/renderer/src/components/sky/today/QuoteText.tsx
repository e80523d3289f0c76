import { useT } from '../../../useT';
import type { DayQuote } from './quotes';

/** The thought that came with a found shape, and whose it is. */
export function QuoteText({ text, author }: DayQuote) {
  const t = useT();
  return (
    text && (
      <figure className="sky-thought">
        <blockquote>“{text}”</blockquote>
        <figcaption>
          {author ? t('constellation.quote.author', { author }) : t('constellation.quote.unknown')}
        </figcaption>
      </figure>
    )
  );
}

/** The sky that the user has found today. */
export function FoundToday(quote: DayQuote) {
  const t = useT();
  return (
    <section className="sky-found">
      <small>{t('constellation.reveal.label')}</small>
      <h2>{quote.name}</h2>
      <QuoteText {...quote} />
    </section>
  );
}
