import { Fragment } from 'react';
import { hasTexts } from '../../../../i18n/load';
import { LANG_OPTIONS, type LangOption } from '../../../../i18n/options';
import { searchable } from '../../../../shared/letters';
import { useT } from '../../useT';
import { type Choice, Finder } from '../kit/Finder';
import { formatOffset, getAllTimezones, nameOfToday } from './zones';

interface PickerProps<Value extends string> {
  value: Value;
  onChange: (value: Value) => void;
}

type Language = LangOption['code'];

let zoneChoices: readonly Choice[] | undefined;

function findZones(): readonly Choice[] {
  zoneChoices ??= getAllTimezones().map(({ id, offset }) => {
    const figure = formatOffset(offset);
    return { value: id, label: id, figure, words: searchable(`(${figure}) ${id}`) };
  });
  return zoneChoices;
}

/** The zone in which the user's days begin; empty for the system's own. */
export function TzPicker({ value, onChange }: PickerProps<string>) {
  const t = useT();
  const zone = nameOfToday(value);
  const known = value ? findZones().find((choice) => choice.value === zone) : undefined;
  return (
    <Finder
      label={t('settings.timezone')}
      chosen={zone || t('settings.tz.system')}
      value={zone}
      choices={findZones}
      first={{ value: '', label: t('settings.tz.system') }}
      onChange={onChange}
      placeholder={t('settings.tz.searchPlaceholder')}
      none={(q) => t('settings.tz.noMatches', { q })}
      width={360}
    >
      <span>
        {known && <small className="num">{known.figure}</small>}
        {zone ? <Breakable name={zone} /> : t('settings.tz.system')}
      </span>
    </Finder>
  );
}

/** It may go on in a new line after each part. */
const Breakable = ({ name }: { name: string }) =>
  name.split(/(?<=\/)/).map((part, nth) => (
    <Fragment key={part}>
      {nth > 0 && <wbr />}
      {part}
    </Fragment>
  ));

const GLOBE = '🌐';

const languages: readonly Choice<Language>[] = LANG_OPTIONS.filter(({ code }) => hasTexts(code)).map(
  ({ code, label, flag, english }) => ({
    value: code,
    label,
    flag,
    words: searchable([label, english, code].join('\n')),
  }),
);
const findLanguages = () => languages;

/** Picks the user's language; the one in force may follow the system. */
export function LangPicker({ value, onChange }: PickerProps<Language>) {
  const t = useT();
  const option = LANG_OPTIONS.find(({ code }) => code === value);
  const system = { value: 'system' as const, label: t('lang.system'), flag: GLOBE };
  const name = value === 'system' ? system.label : (option?.label ?? value);
  return (
    <Finder
      label={t('settings.language')}
      chosen={name}
      value={value}
      choices={findLanguages}
      first={system}
      onChange={onChange}
      placeholder={t('settings.lang.searchPlaceholder')}
      none={(q) => t('settings.lang.noMatches', { q })}
      width={280}
    >
      <span aria-hidden>{option?.flag ?? GLOBE}</span>
      <span className="cut">{name}</span>
    </Finder>
  );
}
