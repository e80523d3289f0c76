/*
 * Joins the store to `VillageStage`, which gets all it shows as props: the caller gives members
 * and size, and the room key, own look and name are read here.
 */
import { useShallow } from 'zustand/react/shallow';
import { roomKeyOf } from '../../../../shared/village/rooms';
import { useTovrin } from '../../store/index';
import { villageRooms } from '../../store/village';
import { lookOnStream } from '../../stream/look';
import { useStreamerMode } from '../kit/mask';
import { VillageStage, type VillageStageProps } from './VillageStage';

/** The village of the room that the user is in, with their own pet in it. */
export function RoomVillage(room: Pick<VillageStageProps, 'members' | 'meId' | 'maxWidth' | 'maxHeight'>) {
  const roomKey = useTovrin(({ groupRoom }) => roomKeyOf(groupRoom?.groupId, groupRoom?.id));
  // Compared field by field, so a fresh object with equal fields causes no new render.
  const myPet = useTovrin(useShallow(lookOnStream));
  // `||` also passes over an empty first name.
  const myName = useTovrin(({ account }) => account?.firstName || account?.name || '');
  return <VillageStage {...room} {...{ roomKey, myPet, myName }} rooms={villageRooms} streaming={useStreamerMode()} />;
}
