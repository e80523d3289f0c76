import { isRecord, type Json, record } from './read';

type Same = (one: unknown, other: unknown) => boolean;

const isContainer = (value: unknown): value is object => Array.isArray(value) || isRecord(value);

const sameFields = (one: object, other: object, same: Same): boolean => {
  const [mine, theirs] = [one as Json, other as Json];
  return (
    Object.keys(mine).every((field) => same(mine[field], theirs[field])) &&
    Object.keys(theirs).every((field) => field in mine || same(undefined, theirs[field]))
  );
};

/** Whether both would be sent as the same JSON: the order of fields is no difference, nor is one without a value. */
export function sameValue(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (!isContainer(one) || !isContainer(other) || Array.isArray(one) !== Array.isArray(other)) return false;
  if (Array.isArray(one) && one.length !== (other as unknown[]).length) return false;
  return sameFields(one, other, sameValue);
}

/** As `sameValue`, for what may also be left out, or be a map that comes back as a list. */
function unless(isNothing: (value: unknown) => boolean): Same {
  const same: Same = (one, other) => {
    if (one === other || (isNothing(one) && isNothing(other))) return true;
    const [mine, theirs] = [isNothing(one) ? {} : one, isNothing(other) ? {} : other];
    return isContainer(mine) && isContainer(theirs) && sameFields(mine, theirs, same);
  };
  return same;
}

/** The same map: the service answers an empty one as a list, and other clients leave it out. */
export const sameMap = unless((value) => value === undefined || value === null);
/** The same where what was never counted, and never happened, may be left out too. */
const sameCounts = unless((value) => !value);

/** Fields that each device keeps for itself make no difference. */
export function sameGrowth(one: unknown, other: unknown): boolean {
  const shared = ({ dayRolledAt, graceDay, ...growth }: Json) => growth;
  return sameCounts(shared(record(one)), shared(record(other)));
}
