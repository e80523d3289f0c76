/**
 * The things that only the makers have, as environment variables. The packager itself reads those of certificates and of
 * Apple; where several names stand in one entry, one of them is enough.
 */
const everywhere = ['VITE_SITE', 'TOVRIN_MAKER', 'TOVRIN_COPYRIGHT'];

const needed = {
  windows: [...everywhere, 'TOVRIN_FEED', 'WIN_CSC_LINK CSC_LINK WIN_CSC_SHA1'],
  mac: [...everywhere, 'TOVRIN_FEED', 'CSC_LINK CSC_NAME', 'APPLE_API_KEY', 'APPLE_API_KEY_ID', 'APPLE_API_ISSUER'],
  store: [
    ...everywhere,
    'VITE_STORE_PAGE',
    'CSC_LINK CSC_NAME',
    'CSC_INSTALLER_LINK CSC_NAME',
    'APPLE_TEAM_ID',
    'TOVRIN_STORE_PROFILE',
  ],
};

/** What can be released. */
export const releases = /** @type {(keyof typeof needed)[]} */ (Object.keys(needed));

/**
 * The settings that a release of this kind still lacks.
 *
 * @param {keyof typeof needed} release
 * @param {Record<string, string | undefined>} env
 */
export const missingSettings = (release, env) =>
  needed[release]
    .filter((names) => !names.split(' ').some((name) => env[name]))
    .map((names) => names.replaceAll(' ', ' or '));
