import type { coop } from '../../bridge/coop';
import { record } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { Hall } from '../progression/achievements/hall';
import { to } from '../service/address';
import type { Forward } from '../service/forward';
import type { MarkSession } from '../service/since';

interface Parts {
  forward: Forward;
  markSession: MarkSession;
  hall: Pick<Hall, 'recordSharedSkies'>;
}

export const coopHandlers = ({ forward: { ask }, markSession, hall }: Parts): HandlersOf<typeof coop> => ({
  state: ask(() => {
    const { ownDocuments } = markSession();
    return {
      ...to`GET /api/coop/state`,
      after: ({ recent }) => void (ownDocuments() && hall.recordSharedSkies(recent)),
    };
  }),
  requestDuo: ask(([friendshipId]) => ({ ...to`POST /api/coop/duo`, body: { friendship_id: friendshipId } })),
  requestGroup: ask(([groupId]) => to`POST /api/groups/${groupId}/coop`),
  cancelGroup: ask(([groupId]) => to`POST /api/groups/${groupId}/coop/cancel`),
  accept: ask(([id]) => to`POST /api/coop/challenges/${id}/accept`),
  decline: ask(([id]) => to`POST /api/coop/challenges/${id}/decline`),
  withdraw: ask(([id]) => to`POST /api/coop/challenges/${id}/withdraw`),
  abandon: ask(([id]) => to`POST /api/coop/challenges/${id}/abandon`),
  rejoin: ask(([id]) => to`POST /api/coop/challenges/${id}/rejoin`),
  show: ask(([id]) => to`GET /api/coop/challenges/${id}`),
  name: ask(([id, changes]) => ({ ...to`PATCH /api/coop/challenges/${id}`, body: record(changes) })),
  groupHistory: ask(([groupId, page]) => ({ ...to`GET /api/groups/${groupId}/coop`, query: { page: page ?? 1 } })),
  mine: ask(([page, perPage]) => {
    const { ownDocuments } = markSession();
    return {
      ...to`GET /api/coop/mine`,
      query: { page: page ?? 1, per_page: perPage ?? 60 },
      after: ({ data }) => void (ownDocuments() && hall.recordSharedSkies(data)),
    };
  }),
  profilePin: ask(([id, show]) => ({
    ...to`PATCH /api/coop/challenges/${id}/profile`,
    body: { show_on_profile: show },
    drops: ['skies:'],
  })),
});
