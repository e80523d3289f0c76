/*
 * Shows the members it is given as a centred row of small pets under one shared tooltip. The row
 * stops at a fixed number and ends in a count of the rest, while the tooltip draws on the full
 * list.
 */
import { listed } from '../../../../shared/joined';
import { othersPetLook } from '../../../../shared/pet/look';
import type { VillageMember } from '../../../../shared/village/rooms';
import { Tip } from '../kit/Tip';
import { OthersPet } from '../pet/OthersPet';

const SHOWN = 8;

interface OverflowProps {
  members: readonly VillageMember[];
  /** Empty where somebody is not to be named. */
  nameOf(member: VillageMember): string;
}

/** Those for whom the village has no spot. */
export function Overflow({ members, nameOf }: OverflowProps) {
  if (members.length === 0) return null;
  // Empty names drop out here, yet their pets still stand in the row and in the count.
  const names = listed(members.map(nameOf).filter(Boolean), document.documentElement.lang);
  return (
    <div className="mt-0.5 flex justify-center">
      <Tip text={names} className="flex items-center gap-0.75">
        {members.slice(0, SHOWN).map((member) => (
          <OthersPet key={member.id} pet={othersPetLook(member.pet)} size={22} label={nameOf(member)} />
        ))}
        {members.length > SHOWN && <span className="text-[10px] text-muted">+{members.length - SHOWN}</span>}
      </Tip>
    </div>
  );
}
