/**
 * The product's web site, a setting of the build: `VITE_SITE=https://… npm run build`. Until its makers name theirs it is
 * an address that nobody can own.
 */
export const SITE: string = import.meta.env.VITE_SITE || 'https://tovrin.example';

/** The program's page in the Mac App Store, a setting of the build for it. */
export const STORE_PAGE: string = import.meta.env.VITE_STORE_PAGE || `${SITE}/download`;

/** Where the product has a profile, settings of the build too. One that is not named does not exist. */
export const PROFILES = {
  youtube: import.meta.env.VITE_YOUTUBE as string | undefined,
  instagram: import.meta.env.VITE_INSTAGRAM as string | undefined,
  tiktok: import.meta.env.VITE_TIKTOK as string | undefined,
  x: import.meta.env.VITE_X as string | undefined,
  threads: import.meta.env.VITE_THREADS as string | undefined,
};

/** The id of the makers' Discord application, a setting of the build too. Without one nothing is shown there. */
export const DISCORD_APP_ID: string = import.meta.env.VITE_DISCORD_APP || '';
