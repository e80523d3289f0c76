import { onScopeChange } from '../../sync/scope';
import { NO_COMPANY } from '../company';
import { useTovrin } from '../index';
import { NO_ROOM } from '../rooms';
import { besideStranger } from '../strangers';
import { villageRooms } from '../village';
import type { Source } from './source';

/** The service's news of one user is gone before the next one comes. */
export const followCompany: Source = () =>
  onScopeChange(() => {
    villageRooms.forgetAllRooms();
    useTovrin.setState((state) => ({
      ...NO_COMPANY,
      ...besideStranger(state),
      ...NO_ROOM,
      groupGone: null,
      lockedByOther: false,
      lockedSessionId: null,
      activeDevice: { currentTokenId: null, activeTokenId: null },
    }));
  });
