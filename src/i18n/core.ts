import type { core } from './en/core';
import type { Lang } from './languages';
import type { Catalog, KeyOf } from './translate';

export type CoreKey = KeyOf<keyof typeof core>;

const files = import.meta.glob<Catalog>('./*/core.ts', { eager: true, import: 'core' });

/** The few texts that the core shows itself, in each language that has them. */
export const coreCatalog = (lang: Lang): Catalog => files[`./${lang}/core.ts`] ?? {};
