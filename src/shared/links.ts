/** The scheme of the program's own links: `tovrin://settings/devices`, `tovrin://g/AB12CD`. */
export const SCHEME = 'tovrin';

/** The request in a link of the program. */
export type DeepLink = { kind: 'devices' } | { kind: 'group-invite'; code: string };

export function parseDeepLink(input: string): DeepLink | null {
  const [, address] = /^tovrin:\/\/(.*)$/is.exec(input.trim()) ?? [];
  if (address === undefined) return null;
  const route = (address.split(/[?#]/, 1)[0] ?? '').replace(/^\/+|\/+$/g, '').toLowerCase();
  if (route === 'settings/devices') return { kind: 'devices' };
  const code = parseGroupInvite(input);
  return code ? { kind: 'group-invite', code } : null;
}

/** The invitation code in what somebody typed or pasted: the code alone, or any link that has it in its path. */
export function parseGroupInvite(input: string): string | null {
  const text = input.trim();
  const found =
    /\/(?:g|dashboard\/groups\/join)\/([a-z0-9]{4,16})(?=[/?#]|$)/i.exec(text) ?? /^([a-z0-9]{4,16})$/i.exec(text);
  return found?.[1]?.toUpperCase() ?? null;
}
