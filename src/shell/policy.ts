/**
 * The addresses from which a page may load; every desktop host sends it with the program's pages. Only a build that was
 * not packaged reaches the live channels of a service on this machine.
 */
export const contentSecurityPolicy = (packaged: boolean): string =>
  [
    "default-src 'self'",
    "script-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data: blob: https:",
    "media-src 'self' data: blob: https:",
    "font-src 'self' data:",
    `connect-src 'self' https: wss:${packaged ? '' : ' ws://127.0.0.1:*'}`,
    "object-src 'none'",
    "frame-ancestors 'none'",
    "base-uri 'self'",
  ].join('; ');
