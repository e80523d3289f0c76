import type { Translate } from '../../../../i18n/translate';
import { CONTINENTS } from '../../../../shared/countries/continents';
import { countryDisplayName, flagEmoji } from '../../../../shared/countries/names';

/** Where a public group can be listed: the whole world, a continent, or one of its countries. */
export function regionOptions(t: Translate, lang: string) {
  return [
    { value: 'global', label: t('groups.region.global'), group: undefined },
    ...CONTINENTS.flatMap(({ code, countries }) => {
      const group = t(`groups.region.continent.${code}`);
      return [
        { value: code as string, label: t('groups.region.all', { name: group }), group },
        ...countries.map((country) => ({
          value: country.code,
          label: `${flagEmoji(country.code)} ${countryDisplayName(lang, country.code, country.name)}`,
          group,
        })),
      ];
    }),
  ];
}
