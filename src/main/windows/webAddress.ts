import type { System } from '../../shell/contract';

/** Opens what a page asks for, when it is a page of the web: other schemes could start any program. */
export function openInBrowser(system: System, address: unknown): void {
  if (typeof address === 'string' && /^https?:\/\//i.test(address)) system.openInBrowser(address);
}
