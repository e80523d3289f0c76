import { type CSSProperties, memo, useLayoutEffect, useRef } from 'react';
import { OthersPet } from '../renderer/src/components/pet/OthersPet';
import { VillageStage } from '../renderer/src/components/village/VillageStage';
import { othersPetLook, type PetMood } from '../shared/pet/look';
import type { OverlayMember } from '../shared/stream';
import { createVillageRooms } from '../shared/village/rooms';
import { capacity } from '../shared/village/scene';
import { moodOf } from './Pet';
import type { Picture } from './picture';
import { Clock, lineOf, Track } from './pieces';

/** Everybody who focuses with the streamer, and what they have reached together. */
export function Room({ picture }: { picture: Picture }) {
  const { kind, labels, members, more, stage, goal, sky } = picture;
  const line = lineOf(picture);
  const isVillage = stage === 'room';
  const unseen = more + (isVillage ? Math.max(0, members.length - capacity) : 0);
  const room = useFit();
  return (
    <div ref={room} className="ov-room" style={{ '--size': sizeFor(members.length) } as CSSProperties}>
      {!isVillage && <span className="ov-ground ov-hill" />}
      {isVillage ? <Village members={members} /> : <Crowd members={members} mood={moodOf(kind)} />}
      <div className={`ov-words ${isVillage ? 'ov-ground' : ''}`}>
        {unseen > 0 && <span className="ov-name">+{unseen}</span>}
        <p>
          {kind && <Clock picture={picture} />}
          {line && <span className="ov-line">{line}</span>}
        </p>
        {labels.focusing && <span className="ov-focusing">{labels.focusing}</span>}
        {goal && goal.goal > 0 && labels.goal && (
          <div className="ov-goal">
            <Track share={goal.current / goal.goal} />
            <span>{labels.goal}</span>
          </div>
        )}
        {sky && sky.stars > 0 && labels.stars && <span className="ov-stars">{labels.stars}</span>}
      </div>
    </div>
  );
}

/** Where the streamer has given it too little height, it is drawn smaller, so that its goal and stars are seen too. */
function useFit() {
  const room = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { current: element } = room;
    if (!element) return;
    const fit = () => {
      const share = innerHeight / element.offsetHeight;
      element.style.scale = share < 1 ? String(share) : '';
    };
    const observer = new ResizeObserver(fit);
    observer.observe(element);
    observer.observe(document.documentElement);
    return () => observer.disconnect();
  }, []);
  return room;
}

type People = { members: readonly OverlayMember[] };

const rooms = createVillageRooms();

const Village = memo(({ members }: People) => (
  <VillageStage
    members={members.map(({ k, look, name }) => ({ id: k, name: name ?? '', pet: look }))}
    {...{ rooms, meId: null, myPet: null, myName: '', roomKey: 'stream-overlay' }}
    overlay
  />
));

/** Up to so many people have pets of this size. */
const SIZES = [
  [4, 96],
  [10, 76],
  [20, 60],
] as const;
const SMALLEST = 48;
const sizeFor = (people: number): number => SIZES.find(([most]) => people <= most)?.[1] ?? SMALLEST;

const Crowd = memo(({ members, mood }: People & { mood: PetMood }) => (
  <div className="ov-crowd">
    {members.map(({ k, look, name }) => (
      // Some stand further in front.
      <span key={k} className={k % 3 === 0 ? 'is-near' : ''}>
        <span className="ov-one">
          <OthersPet pet={othersPetLook(look)} size="fill" mood={mood} />
        </span>
        {name && <b>{name}</b>}
      </span>
    ))}
  </div>
));
