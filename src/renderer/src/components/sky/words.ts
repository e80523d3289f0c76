import type { Translate } from '../../../../i18n/translate';
import { type Day, dayOfInstant } from '../../../../shared/days';
import { listed } from '../../../../shared/joined';
import { writeDay } from '../../../../shared/months';
import type { SkyDay } from '../../../../shared/sky/sky';
import type { SharedSky } from '../../store/others/sharedSky';

/** The names and dates of skies. */

export type SkyKind = 'solo' | 'duo' | 'group';

const SHORT = { month: 'short', day: 'numeric', year: 'numeric' } as const;
const LONG = { weekday: 'long', month: 'long', day: 'numeric', year: 'numeric' } as const;

/** "Mar 7, 2026" */
export const shortDate = (day: Day, lang: string): string => writeDay(day, lang, SHORT);
/** "Saturday, March 7, 2026" */
export const dayLabel = (day: Day, lang: string): string => writeDay(day, lang, LONG);

/** The name that the users gave it, or else that of the shape, for eyes that have found it. */
export const artTitle = (own?: string, revealed?: string, discovered = true): string | undefined =>
  own?.trim() || (discovered && revealed?.trim()) || undefined;

export const artName = ({ name, discovered }: Pick<SkyDay, 'name' | 'discovered'>, revealed?: string) =>
  artTitle(name, revealed, discovered);

export const sharedTitle = ({ artName, shapeName, state }: Pick<SharedSky, 'artName' | 'shapeName' | 'state'>) =>
  artTitle(artName, shapeName, state === 'discovered');

/** The long date of an instant where the user lives. */
export const skyDate = (instant: string | undefined, lang: string, zone: string): string =>
  instant ? dayLabel(dayOfInstant(instant, zone), lang) : '';

interface CaptionFacts {
  state?: string;
  artName?: string;
  shapeName?: string;
}

/** The line under a sky that is looked at; nothing where its title says all. */
export function captionLabel(t: Translate, { artName, shapeName, state }: CaptionFacts): string | undefined {
  const found = state === 'discovered';
  return artTitle(artName, shapeName, found) ?? (found ? undefined : t('coop.detail.undiscovered'));
}

export const soloCaptionFacts = ({ discovered, name }: SkyDay, revealed?: string): CaptionFacts => ({
  state: discovered ? 'discovered' : 'ended',
  artName: name,
  shapeName: revealed,
});

/** The people who have helped with a sky, and how many others are not to be named: "Ana and Ben · +2 not named". */
export function makersText(t: Translate, names: readonly string[], unnamed: number): string {
  const named = listed(names, t.lang);
  if (unnamed <= 0) return named;
  return named
    ? t('coop.group.museumMakers', { names: named, n: unnamed })
    : t('coop.group.museumHidden', { n: unnamed });
}

/** Says whose sky it is. */
export function badgeText(t: Translate, kind: SkyKind, name = '', stranger = false): string {
  const called = name.trim();
  if (kind === 'solo') return t('constellation.badge.solo');
  if (kind === 'duo') {
    if (stranger) return t('constellation.badge.duoStranger');
    return called ? t('constellation.badge.duo', { name: called }) : t('constellation.badge.duoAlone');
  }
  return called ? t('constellation.badge.group', { name: called }) : t('constellation.badge.groupAlone');
}
