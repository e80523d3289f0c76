import { SCHEME } from '../../shared/links';
import type { Shell } from '../../shell/contract';

/**
 * Makes the system open the program's links with it. A developer has to ask for it, or links would leave the installed
 * program.
 */
export function claimLinks({ app, build, system }: Pick<Shell, 'app' | 'build' | 'system'>): void {
  if (build.packaged) system.claimLinks(SCHEME);
  else if (process.env.TOVRIN_CLAIM_PROTOCOL === '1') system.claimLinks(SCHEME, app.command[1]);
}
