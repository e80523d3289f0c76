/*
 * Lays out a room's focus tab as one column: the village on top, then the lines about the room,
 * the timer ring and the controls. The members come from the store's hook, and useRoomSize gives
 * both the refs for the tab and its column and the measures that the parts are drawn with.
 */
import './rooms.css';
import type { CSSProperties } from 'react';
import { capacity } from '../../../../shared/village/scene';
import { useRoomMembers } from '../../store/others/roomMembers';
import { useT } from '../../useT';
import { Steer } from '../focus/Timer';
import { TimerRing } from '../focus/TimerRing';
import { useAttachedTitle } from '../focus/useAttachedTitle';
import { Tip } from '../kit/Tip';
import { useKeptFocus } from '../kit/useKeptFocus';
import { RoomVillage } from '../village/RoomVillage';
import { RoomLines } from './RoomLines';
import { useRoomSize } from './useRoomSize';

/** The focus tab of somebody who sits in a room and sees it: everybody's pet, the user's own among them. */
export function RoomStage() {
  const t = useT();
  const { everyone, selfId } = useRoomMembers();
  // When it is undefined, the line about the current work is left out.
  const title = useAttachedTitle();
  // The stage is both the height of the box and the limit for the village inside it, so the two
  // have to change together. Lines and controls take the zoom alone, but the ring takes the
  // product: a zoom of 0.8 and a ring of 0.5 draw it at 0.4.
  const [tab, around, { zoom, ring, pad, stage, width, drop }] = useRoomSize();
  return (
    <div ref={tab} className="room-tab">
      <div ref={around} className="room-column" style={{ paddingTop: drop }}>
        <div className="relative w-full" style={{ height: stage }}>
          <span className="feet absolute bottom-[12%]" />
          <RoomVillage members={everyone} meId={selfId} maxHeight={stage} maxWidth={width} />
        </div>
        {/* Below the village stand those for whom it has no spot. */}
        <div data-around className={everyone.length > capacity ? 'h-6.5' : ''} />
        <div data-around className="room-around">
          <div className="island" style={{ zoom }}>
            <RoomLines />
            {title !== undefined && (
              <Tip text={title} className="wrap-anywhere line-clamp-1 text-center text-muted text-sm">
                {t('today.workingOn', { title })}
              </Tip>
            )}
          </div>
        </div>
        <TimerRing zoom={ring * zoom} />
        <div data-around className="room-around" data-tour="focusControls" {...useKeptFocus('')}>
          <div style={{ zoom, '--pad': `${pad}px` } as CSSProperties}>
            <Steer />
          </div>
        </div>
      </div>
    </div>
  );
}
