import type { Recurrence, Template } from '../../../../shared/templates';

/** The fields that a card changes. A field that is named without a value is taken away. */
export type TemplatePatch = Partial<Omit<Template, 'id' | 'lastSpawned'>>;

/** The rule, which is changed in a way of its own, and all other fields, if the patch has any. */
export function splitTemplatePatch({ recurrence, ...rest }: TemplatePatch): {
  recurrence?: Recurrence;
  rest?: Omit<TemplatePatch, 'recurrence'>;
} {
  return { recurrence, rest: Object.keys(rest).length > 0 ? rest : undefined };
}
