import { apiErrorStatus } from '../kit/apiError';

/** The meaning of a refused look into a group: the user was taken out of it, or there is none any more. */
export function groupGoneFromError(error: unknown): 'removed' | 'deleted' | undefined {
  const status = apiErrorStatus(error);
  if (status === 403) return 'removed';
  return status === 404 ? 'deleted' : undefined;
}
