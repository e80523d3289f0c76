/*
 * Lists the members of the open group. The group's mode decides through `modeView` whether there
 * are controls for the order, places and figures; `orderMembers` then puts the members in the kept
 * order. The rows share one figure and one maximum, so that their bars can be compared. Presses
 * come back from the rows and lead on through `wayTo`.
 */
import { useCallback, useMemo, useRef } from 'react';
import { modeView } from '../../../store/others/group';
import { canRemoveMember, type GroupMember } from '../../../store/others/groupDetail';
import { useOffline } from '../../../store/reading';
import { useT } from '../../../useT';
import { Dropdown } from '../../kit/Dropdown';
import { useReflow } from '../../kit/useReflow';
import { useOpenGroup } from '../detail/openGroup';
import { DirectionButton } from '../list/DirectionButton';
import { useKept } from '../useKept';
import { MemberRow } from './MemberRow';
import { figureOf, hasPlaces, MEMBER_ORDER, MEMBER_SORTS, type MemberSort, minutesOf, orderMembers } from './order';

/** Everybody in the group: by what they have done, or in a calm one by name. */
export function MembersTab() {
  const t = useT();
  const offline = useOffline();
  const { detail, wayTo } = useOpenGroup();
  const { group, members } = detail;
  const { chill, leaderboard, memberNumbers } = modeView(group.mode);
  const [order, setOrder] = useKept('members', MEMBER_ORDER);
  // `t` stands among the dependencies because its `lang` decides how names are sorted.
  const shown = useMemo(() => orderMembers(members, order, chill, t.lang), [members, order, chill, t]);
  const row = useReflow();
  // Ordered by name or by joining, the rows still show the week, as `figureOf` falls back to it.
  const figure = memberNumbers ? figureOf(order.sort) : undefined;
  // Who rests counts as 0, since their bar is not drawn: of 90, 30 and a resting 900 the most is
  // 90. The 1 keeps the rows from dividing by 0 where nobody has any focus.
  const most = figure ? Math.max(1, ...members.map((member) => (member.timeOff ? 0 : minutesOf(member, figure)))) : 1;
  // Holds the `wayTo` of the latest render, so that the two callbacks below can stay the same
  // functions and still call the current one.
  const ways = useRef(wayTo);
  ways.current = wayTo;
  // The same ones each time: of many members only those are drawn anew who have changed.
  const view = useCallback((member: GroupMember) => ways.current('profile')(member), []);
  const remove = useCallback((member: GroupMember) => ways.current('removeMember')(member), []);
  // Both questions are asked of the whole list, since the classes stand on the ul and hold for its
  // rows alike.
  const hasRings = members.some(({ commitment, timeOff }) => commitment && !timeOff);
  const hasMenus = members.some((member) => canRemoveMember(group.isOwner, member));
  return (
    <>
      {leaderboard && (
        <div className="groups-tools">
          <Dropdown
            size="sm"
            ariaLabel={t('groups.discover.sortBy')}
            value={order.sort}
            options={MEMBER_SORTS.map((value) => ({ value, label: t(`groups.sort.${value}`) }))}
            onChange={(sort) => setOrder({ ...order, sort: sort as MemberSort })}
          />
          <DirectionButton dir={order.dir} onChange={(dir) => setOrder({ ...order, dir })} />
        </div>
      )}
      <ul className={`members ${hasRings ? 'has-rings' : ''} ${hasMenus ? 'has-menus' : ''}`} data-grouptour="members">
        {shown.map((member, at) => (
          <MemberRow
            key={member.id}
            ref={row(String(member.id))}
            {...{ member, figure, most }}
            place={leaderboard && hasPlaces(order.sort) ? at + 1 : undefined}
            hideLive={offline}
            onView={view}
            onRemove={canRemoveMember(group.isOwner, member) ? remove : undefined}
          />
        ))}
      </ul>
    </>
  );
}
