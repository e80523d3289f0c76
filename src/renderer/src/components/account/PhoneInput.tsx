/*
 * A telephone field with a country picker at its start. The number and the country are separate
 * values, both owned by the caller, and choosing a country does not rewrite the number. The
 * picker's choices are built from the dialling table in the page's language, and can be searched
 * by name, country code or dialling code.
 */
import { countries, countryByIso, countryOfLocale } from '../../../../shared/countries/dialling';
import { countryDisplayName, flagEmoji } from '../../../../shared/countries/names';
import { digitsIn, plainDigits } from '../../../../shared/digits';
import { searchable } from '../../../../shared/letters';
import { byName } from '../../../../shared/locale';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { type Choice, Finder } from '../kit/Finder';
import { TextField, type TextFieldProps } from '../kit/TextField';

/** Where the user telephones. The page's own language often lacks the country that the system's has. */
export function defaultCountryFromLocale(): string {
  const { language, languages } = navigator;
  // With "de" as the language and "de-AT" further down the list, the second is used, as it names a
  // country. If no longer tag fits, the language itself is tried.
  return countryOfLocale(languages.find((tag) => tag.startsWith(`${language}-`)) ?? language);
}

/**
 * Holds the choices of one language, the last one asked for, so they are not named and sorted
 * again at each opening. A change of language replaces them.
 */
let listed: { lang: string; choices: readonly Choice[] } | undefined;

/** In the language of the page, sorted as that sorts. */
function countriesIn(lang: string): readonly Choice[] {
  if (listed?.lang === lang) return listed.choices;
  const compare = byName(lang);
  const choices = countries
    .map(({ iso, dial, name }) => {
      const label = countryDisplayName(lang, iso, name);
      // The local name, the name from the table and the code are all searched. The line breaks
      // keep a query from matching across the end of one and the start of the next.
      const words = searchable([label, name, iso].join('\n'));
      return { value: iso, label, flag: flagEmoji(iso), code: `+${dial}`, words };
    })
    .sort((a, b) => compare(a.label, b.label));
  listed = { lang, choices };
  return choices;
}

/** "+44" finds a country as its name does. */
function finds({ words, code = '' }: Choice, query: string): boolean {
  // "+44" leaves "44", which is looked for within the dialling code. A query without digits leaves
  // an empty string, which is part of any code and would match every country if it were not ruled
  // out.
  const digits = digitsIn(query);
  return words.includes(query) || (digits !== '' && code.includes(digits));
}

interface PhoneInputProps extends Pick<TextFieldProps, 'value' | 'onChange' | 'error' | 'autoFocus'> {
  /** ISO 3166-1, two letters. It goes beside the number, which stays as it was typed. */
  country: string;
  onCountryChange: (iso: string) => void;
}

export function PhoneInput({ country, onCountryChange, ...field }: PhoneInputProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  // Undefined for a code that the table lacks, in which case the code itself stands in for the
  // country's name.
  const chosen = countryByIso(country);
  return (
    <TextField
      label={t('account.phone')}
      type="tel"
      autoComplete="tel"
      read={plainDigits}
      clears
      isPrivate
      start={
        <Finder
          label={t('account.country')}
          chosen={countryDisplayName(lang, country, chosen?.name ?? country)}
          value={country}
          choices={() => countriesIn(lang)}
          finds={finds}
          onChange={onCountryChange}
          placeholder={t('account.searchCountry')}
          none={() => t('account.noMatches')}
          width={280}
          align="left"
          className="phone-country"
        >
          <span aria-hidden>{flagEmoji(country)}</span>
          <span className="num">+{chosen?.dial}</span>
        </Finder>
      }
      {...field}
    />
  );
}
