import './village.css';
import { type CSSProperties, type PointerEvent, useRef, useState } from 'react';
import { memberLabel, onStreamName } from '../../../../shared/memberNames';
import { othersPetLook, type PetLook } from '../../../../shared/pet/look';
import type { VillageMember, VillageRooms } from '../../../../shared/village/rooms';
import { viewport } from '../../../../shared/village/scene';
import { TooltipCard } from '../kit/TooltipCard';
import { OthersPet } from '../pet/OthersPet';
import { Overflow } from './Overflow';
import { Scenery } from './Scenery';
import { useVillage } from './useVillage';
import { type VillageWalker, walks } from './walkers';

export interface VillageStageProps {
  /** Everybody in the room, the user among them. */
  members: readonly VillageMember[];
  /** The user's own id among them; their pet has the look and the name that are given here. */
  meId: number | null;
  myPet: PetLook | null;
  myName: string;
  /** Names the room (`roomKeyOf`) among `rooms`, which remember who sits where. */
  roomKey: string;
  rooms: VillageRooms;
  /** Others may be watching: people are called as they want to be there. */
  streaming?: boolean;
  fadeEdges?: boolean;
  /** Pixels. The village keeps its shape. */
  maxHeight?: number;
  maxWidth?: number;
  /** For a picture that nobody can point at: names stand under the pets. */
  overlay?: boolean;
}

/** The room as a village in which everybody's pet has its spot. It knows neither store nor bridge. */
export function VillageStage({ fadeEdges = true, overlay = false, streaming = false, ...room }: VillageStageProps) {
  const { members, meId, myPet, myName, maxWidth, maxHeight } = room;
  const { walkers, overflow, place } = useVillage(room);
  const [pointedAt, point] = useState<{ id: number; x: number; y: number } | null>(null);
  const anchor = useRef<Element | null>(null);

  const isMe = ({ id }: { id: number }) => id === meId;
  const nameOf = (who: VillageMember) => onStreamName(who, streaming, isMe(who)) ?? '';
  const labelOf = ({ who }: VillageWalker) => who && memberLabel(who, streaming, isMe(who));
  const pointedOne = walkers.find(({ id }) => id === pointedAt?.id);
  const tip = pointedOne && labelOf(pointedOne);

  const width = `min(${maxWidth ? `${maxWidth}px` : '100%'}, ${maxHeight ? (maxHeight * viewport.w) / viewport.h : 1e5}px)`;
  const box = { width, marginInline: `calc((100% - ${width}) / 2)`, aspectRatio: viewport.w / viewport.h };
  return (
    <div className="village" style={{ '--wide': viewport.w } as CSSProperties}>
      <div className="village-box" style={box}>
        <Scenery fades={fadeEdges} />
        <div className="village-pets" data-fades={fadeEdges || undefined}>
          {walkers.map((walker) => {
            const { id, who } = walker;
            const mine = isMe(walker);
            const own = mine && !streaming ? myName : undefined;
            return (
              <div
                key={id}
                ref={place(id, 'pet')}
                className="village-pet"
                data-mine={mine || undefined}
                data-walks={walks(walker) || undefined}
                onPointerEnter={({ currentTarget, clientX: x, clientY: y }: PointerEvent) => {
                  anchor.current = currentTarget;
                  point({ id, x, y });
                }}
                onPointerLeave={() => point(null)}
              >
                <span className="village-shadow" />
                <span className="village-body">
                  <OthersPet
                    pet={othersPetLook(mine ? myPet : who?.pet)}
                    size="fill"
                    label={own ?? (who ? nameOf(who) : '')}
                  />
                </span>
              </div>
            );
          })}
        </div>
        {overlay &&
          walkers.map((walker) => {
            const label = !walker.leaving && labelOf(walker);
            return (
              label && (
                <div key={walker.id} ref={place(walker.id, 'tag')} className="village-tag">
                  <span>{label}</span>
                </div>
              )
            );
          })}
      </div>
      {!overlay && <Overflow members={members.filter(({ id }) => overflow.includes(id))} nameOf={nameOf} />}
      {pointedAt && tip && <TooltipCard text={tip} {...pointedAt} anchor={anchor} onDismiss={() => point(null)} />}
    </div>
  );
}
