import { petNamePool } from '../../../../shared/petNames/draw';

/** Different names that a pet may have in this language, drawn anew each time. */
export function suggestPetNames(locale: string, count = 5): string[] {
  const names = [...petNamePool(locale)];
  const most = Math.max(0, Math.min(count, names.length));
  for (let at = 0; at < most; at++) {
    const from = at + Math.floor(Math.random() * (names.length - at));
    [names[at], names[from]] = [names[from] as string, names[at] as string];
  }
  return names.slice(0, most);
}
