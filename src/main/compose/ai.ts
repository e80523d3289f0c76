import type { Shell } from '../../shell/contract';
import { createCompletion } from '../ai/complete';
import { funHandlers } from '../ai/fun';
import { createHostedAi } from '../ai/hosted';
import { createProviders } from '../ai/providers';
import { createDailySummary } from '../ai/summary';
import type { Progression } from '../progression/progression';
import type { Launch } from '../startup/launch';
import type { Ground } from './ground';
import type { Online } from './online';

type Parts = Pick<Ground, 'openDocument' | 'scope' | 'settings' | 'language'> &
  Pick<Online, 'service' | 'account' | 'aiSettings' | 'secretStore'> & { progression: Progression };

/** Joins what writes for the user. */
export function composeAi({ system }: Shell, { qa }: Launch, { service, ...others }: Parts) {
  const providers = createProviders({ ...others, fetch: system.fetch, elsewhere: qa.providers });
  const hosted = createHostedAi(service.callService);
  const parts = { ...others, ...service, providers, hosted };
  return { ...createCompletion(parts), hosted, summary: createDailySummary(parts), fun: funHandlers(parts) };
}
