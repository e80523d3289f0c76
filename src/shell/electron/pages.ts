import { join, sep } from 'node:path';
import { pathToFileURL } from 'node:url';
import { app, net, protocol } from 'electron';
import { fileType } from '../fileTypes';
import { contentSecurityPolicy } from '../policy';
import { built } from './run';

const SCHEME = 'app';
/** The storage of pages hangs on this origin: it must never change. */
const ORIGIN = `${SCHEME}://tovrin`;
const PAGE = `${ORIGIN}/index.html`;

export const programPage = (query: Record<string, string>): string => `${PAGE}?${new URLSearchParams(query)}`;

/** The program's own page, whatever it was asked. */
export const isProgramPage = (address: string): boolean => address.split(/[?#]/, 1)[0] === PAGE;

/** Once in a run and before the system is ready; pages can be opened when the answer is there. */
export async function servePages(): Promise<void> {
  const privileges = { standard: true, secure: true, supportFetchAPI: true, stream: true, codeCache: true };
  protocol.registerSchemesAsPrivileged([{ scheme: SCHEME, privileges }]);
  await app.whenReady();
  protocol.handle(SCHEME, async ({ url, headers }) => {
    const { host, pathname } = new URL(url);
    const files = join(built(), 'pages');
    const file = join(files, decodeURIComponent(pathname));
    if (`${SCHEME}://${host}` !== ORIGIN || !file.startsWith(files + sep)) return new Response(null, { status: 404 });
    const { body, status, headers: own } = await net.fetch(pathToFileURL(file).href, { headers });
    const sent = new Headers(own);
    // Nothing promises that the answer for a file names its type.
    sent.set('content-type', fileType(file));
    sent.set('content-security-policy', contentSecurityPolicy(app.isPackaged));
    return new Response(body, { status, headers: sent });
  });
}
