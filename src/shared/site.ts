/**
 * The product's web site, a setting of the build: `VITE_SITE=https://… npm run build`. Until its makers name theirs it is
 * an address that nobody can own.
 */
export const SITE: string = import.meta.env.VITE_SITE || 'https://tovrin.example';

/** The program's page in the Mac App Store, a setting of the build for it. */
export const STORE_PAGE: string = import.meta.env.VITE_STORE_PAGE || `${SITE}/download`;
