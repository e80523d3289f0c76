import { DAY_TWINS, TWINS } from '../../shared/progression/document';

/** Every counter that can be reduced, with the twin that holds what was taken away; no name occurs twice. */
const ALL_TWINS = { ...TWINS, ...DAY_TWINS };
type Twins = typeof ALL_TWINS;
export type Reducible = keyof Twins;

/** A record that has this counter and its twin: the document or one of its days. */
type Holder<C extends Reducible> = Record<C | Twins[C], number>;

/** A counter and what was ever taken away from it; together they never fall. */
export interface Pair {
  readonly net: number;
  readonly removed: number;
}

/** Takes away the amount, or what there is of it. */
export function reduced({ net, removed }: Pair, amount: number): Pair {
  const taken = Math.min(net, Math.max(0, amount));
  return { net: net - taken, removed: removed + taken };
}

/** Counts of two devices are not added up: the larger sum of both parts wins, and so do the larger removals. */
export function mergePair(local: Pair, remote: Pair): Pair {
  const whole = (value: number): number => Math.max(0, Math.round(value));
  const gross = (pair: Pair): number => whole(pair.net) + whole(pair.removed);
  const removed = Math.max(whole(local.removed), whole(remote.removed));
  return { net: Math.max(0, Math.max(gross(local), gross(remote)) - removed), removed };
}

export const pairOf = <C extends Reducible>(holder: Readonly<Holder<C>>, counter: C): Pair => ({
  net: holder[counter],
  removed: holder[ALL_TWINS[counter]],
});

export function setPair<C extends Reducible>(holder: Holder<C>, counter: C, { net, removed }: Pair): void {
  const values: Record<string, number> = holder;
  values[counter] = net;
  values[ALL_TWINS[counter]] = removed;
}

/** Takes the amount, or what there is of it, from the counter into its twin. */
export const reduce = <C extends Reducible>(holder: Holder<C>, counter: C, amount: number): void =>
  setPair(holder, counter, reduced(pairOf(holder, counter), amount));
