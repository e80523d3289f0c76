import { SCREENS } from '../components/panel/screens';
import type { Screens } from '../components/panel/ways';

const emptied = <Table extends object>(table: Table) =>
  Object.fromEntries(Object.keys(table).map((name) => [name, () => null])) as Table;

/** These screens, and empty ones in the place of all others. */
export const onlyScreens = (some: { [Kind in keyof Screens]?: Partial<Screens[Kind]> }): Screens => ({
  tabs: { ...emptied(SCREENS.tabs), ...some.tabs },
  pages: { ...emptied(SCREENS.pages), ...some.pages },
  socialTabs: { ...emptied(SCREENS.socialTabs), ...some.socialTabs },
});
