import { type Id, isNumber, list } from '../../../../shared/read';
import { onScopeChange } from '../../sync/scope';
import { useTovrin } from '../index';
import { answered, createReading } from '../reading';
import { type Group, readGroup } from './group';

/** Answers that are kept somewhere may still hold a group for so long after it has gone. */
const GONE_MS = 20_000;

let gone: { id: Id; at: number } | undefined;
onScopeChange(() => {
  gone = undefined;
});

const isThere = ({ id }: Group): boolean => gone?.id !== id || Date.now() - gone.at >= GONE_MS;

/** The user's study groups: one list for all pages. */
export const groups = createReading(async () =>
  list(answered(await window.api.groups.list()).groups, readGroup).filter(isThere),
);

/** Asks the service itself, past what the core has kept. Never fails. */
export async function rereadGroups(): Promise<void> {
  await window.api.social.invalidate(['groups']).catch(() => undefined);
  await groups.refresh();
}

/** Whether a list that opens now can do without asking: the user has joined nothing elsewhere since it was read. */
export const groupsAreFresh = (): boolean => groups.isFresh() && useTovrin.getState().memberOf.ids !== undefined;

/** The user is not in it any more, or there is none any more: no list shows it again. */
export function loseGroup(id: Id): void {
  gone = { id, at: Date.now() };
  const { value } = groups.use.getState();
  if (value) groups.take(value.filter(isThere));
  void rereadGroups();
}

// Both also while no page of groups is open.
groups.use.subscribe(({ value }, before) => {
  if (value && value !== before.value) useTovrin.getState().followGroups(value.map(({ id }) => id).filter(isNumber));
});
useTovrin.subscribe(({ groupGone }, before) => {
  if (groupGone && groupGone !== before.groupGone) loseGroup(groupGone.id);
});

/** The user is in it from now on, also if they have left it a moment ago: a list that is open already shows it too. */
export function findGroup(id: Id): void {
  if (gone?.id === id) gone = undefined;
  void rereadGroups();
}
