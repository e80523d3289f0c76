/*
 * Lays out one member of a group as a list item, from their place and pet to the menu that removes
 * them. What it shows comes from its props, and presses go back through `onView` and `onRemove`
 * with the member. For somebody who rests, the place, the rings and the figure stay empty while
 * their containers remain. The bar of the figure is drawn by `FigureBar`, measured against the
 * highest figure that the list hands in.
 */
import { memo, type Ref } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import { fmtFocus } from '../../../durations';
import type { GroupMember } from '../../../store/others/groupDetail';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { Menu } from '../../kit/Menu';
import { Meter } from '../../kit/Meter';
import { useMask } from '../../kit/mask';
import { Press } from '../../kit/Press';
import { Private } from '../../kit/Private';
import { Row } from '../../kit/Row';
import { PetAvatar } from '../../pet/PetAvatar';
import { Mark, PlaceMark } from '../marks';
import { CommitRings } from './CommitRings';
import { type Figure, minutesOf } from './order';

interface MemberRowProps {
  /**
   * Arrives as an ordinary prop, without forwardRef, and ends on the li.
   */
  ref: Ref<HTMLLIElement>;
  member: GroupMember;
  /** Undefined where nobody has one. */
  place?: number;
  /** The measured figure, and the most that anybody has of it. Undefined where nobody is measured. */
  figure?: Figure;
  /**
   * The bar divides by it, so it must be above 0; the list passes at least 1.
   */
  most: number;
  /** Nobody knows who is there now. */
  hideLive: boolean;
  /**
   * Part of the shallow comparison that `memo` makes: a new function on each render of the list
   * would draw all the rows anew.
   */
  onView: (member: GroupMember) => void;
  /** Undefined for whom the user may not remove. */
  onRemove?: (member: GroupMember) => void;
}

/** A member: whether they are there, and what they have done for the group. */
export const MemberRow = memo(function MemberRow(props: MemberRowProps) {
  const { ref, member, place, figure, most, hideLive, onView, onRemove } = props;
  const t = useT();
  // For the aria labels, which are plain strings and cannot hold the `Private` that wraps the
  // visible name.
  const named = useMask()(member.name);
  const { timeOff, online, inFocus, commitment } = member;
  const view = () => onView(member);
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the pet is the button for the keyboard.
    <li ref={ref} className={`member ${timeOff ? 'is-resting' : ''}`} onClick={view}>
      {place !== undefined && <span className="member-place">{!timeOff && <PlaceMark place={place} />}</span>}
      <Press
        className="member-pet"
        tip={t('friends.viewProfile')}
        aria-label={`${t('friends.viewProfile')}: ${named}`}
        onClick={(event) => {
          // The press would otherwise bubble to the li, whose own handler would call `onView` a
          // second time.
          event.stopPropagation();
          view();
        }}
      >
        <PetAvatar
          pet={othersPetLook(member.pet)}
          name={member.name}
          size={32}
          expression={timeOff ? 'sleepy' : undefined}
        />
      </Press>
      <div className="member-who">
        <p className="member-name">
          <Private value={member.name} className="cut" />
          {member.isOwner && <span className="chip is-accent">{t('groups.owner')}</span>}
          {timeOff && (
            <Mark tint="#fbbf24">
              <Icon name="coffee" size={12} />
              <span>{t('groups.resting')}</span>
            </Mark>
          )}
        </p>
        {!hideLive && (
          <p className="group-count">
            <span className={online ? 'is-online' : 'is-offline'}>
              {t(online ? 'groups.online' : 'groups.offline')}
            </span>
            {inFocus && <span className="member-now">{t('groups.focusingLabel')}</span>}
          </p>
        )}
      </div>
      <span className="member-rings">{commitment && !timeOff && <CommitRings c={commitment} />}</span>
      {figure && <div className="member-figure">{!timeOff && <FigureBar {...{ member, figure, most }} />}</div>}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: only keeps the presses of its button from the row. */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: see above. */}
      <span className="member-do" onClick={(event) => event.stopPropagation()}>
        {onRemove && (
          <Menu label={`${t('groups.member.menu')}: ${named}`} tip={t('groups.member.menu')} width={200}>
            {({ close }) => (
              <Row
                icon={<Icon name="remove_friend" size={16} />}
                label={t('groups.remove')}
                tint="var(--color-danger)"
                onClick={() => {
                  // The menu is closed before the member is handed on; the row itself removes
                  // nothing and leaves that to `onRemove`.
                  close();
                  onRemove(member);
                }}
              />
            )}
          </Menu>
        )}
      </span>
    </li>
  );
});

function FigureBar({ member, figure, most }: { member: GroupMember; figure: Figure; most: number }) {
  const t = useT();
  const label = t(`groups.member.scope.${figure}`);
  // For `avgDaily` this is the focus of all time over the active days, counted as at least one
  // day.
  const minutes = minutesOf(member, figure);
  // An average reads in hours with one decimal: 100 minutes / 6 are 16.67, rounded to 17, and 17 /
  // 10 gives 1.7. With 45 minutes and a most of 90 the bar is filled to 0.5.
  return (
    <>
      <span>{label}</span>
      <b>{figure === 'avgDaily' ? t('unit.hPerDay', { n: Math.round(minutes / 6) / 10 }) : fmtFocus(t, minutes)}</b>
      <Meter label={label} fill={minutes / most} />
    </>
  );
}
