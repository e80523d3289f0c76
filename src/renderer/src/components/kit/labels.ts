import type { Translate } from '../../../../i18n/translate';
import { fold } from '../../../../shared/letters';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';

/** A tag or a project. */
export interface Labelled {
  id: string;
  name: string;
  color?: string;
  archived?: boolean;
}

/** Shows what has no colour. */
export const NO_COLOR = '#94a3b8';

/** For new tags when every colour is taken. */
export const randomRgb = (): string =>
  `#${Array.from({ length: 3 }, () => (60 + Math.floor(Math.random() * 160)).toString(16)).join('')}`;

/** The built-in project is called in the user's language until the user calls it otherwise. */
export const projectLabel = (t: Translate, { id, name }: Labelled): string =>
  id === DEFAULT_PROJECT_ID && name === 'Default' ? t('projects.default') : name;

/** To tell a tag that is used again from a new one. */
export const existingTagNameSet = (): Set<string> => new Set(useTovrin.getState().tags.map(({ name }) => fold(name)));
