import { flag, isRecord, number, text, word } from '../../../../shared/read';
import type { Id } from '../../store/company';

/** A study group of the user's, as the list of them tells it. */
export interface Group {
  readonly id: Id;
  readonly name: string;
  /** The name of an icon, and that of its colour. */
  readonly icon?: string;
  readonly iconColor?: string;
  /** Members at this moment, and whether the user is among them. */
  readonly online?: number;
  readonly focusing?: number;
  readonly selfOnline?: boolean;
  readonly selfFocusing?: boolean;
}

export function readGroup(value: unknown): Group | undefined {
  if (!isRecord(value)) return undefined;
  const id = word(value.id) ?? number(value.id);
  if (id === undefined) return undefined;
  return {
    id,
    name: text(value.name),
    icon: word(value.icon),
    iconColor: word(value.iconColor),
    online: number(value.online),
    focusing: number(value.focusing),
    selfOnline: flag(value.selfOnline),
    selfFocusing: flag(value.selfFocusing),
  };
}

/** Members other than the user. */
export function othersCounted(group: Group | undefined): { online: number; focusing: number } {
  const others = (count = 0, self = false) => Math.max(0, count - Number(self));
  return {
    online: others(group?.online, group?.selfOnline),
    focusing: others(group?.focusing, group?.selfFocusing),
  };
}
