import type { Cheer, CheerReply } from '../../../../../shared/cheers';
import { useTovrin } from '../../../store/index';
import { scopeCurrent, scopeTicket } from '../../../sync/scope';
import { apiErrorText } from '../../kit/apiError';
import { useToasts } from '../../kit/toasts';

/** Answers a cheer, or ignores it. One whose answer does not get through still waits for it, and the user is told. */
export async function answerCheer({ id }: Cheer, reply?: CheerReply): Promise<void> {
  const { friends } = window.api;
  const ticket = scopeTicket();
  try {
    await (reply ? friends.cheerRespond(id, reply) : friends.cheerIgnore(id));
    // Nobody is offered to answer it again.
    if (scopeCurrent(ticket)) await useTovrin.getState().refreshSocialNow();
  } catch (error) {
    if (scopeCurrent(ticket)) useToasts.getState().push(apiErrorText(useTovrin.getState().t, error), 'warning');
  }
}
