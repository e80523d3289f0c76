import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join, sep } from 'node:path';
import { json, text } from 'node:stream/consumers';
import type { WebSocketServer } from 'ws';
import { messageOf } from '../../lib/errors';
import { fileType } from '../fileTypes';
import { contentSecurityPolicy } from '../policy';
import { FIRST } from './firstWindow';
import type { MenuCall } from './messages';
import type { WebPage } from './webPage';

/** No new windows, and no other page in this one's place. */
const SANDBOX = 'sandbox allow-scripts allow-same-origin allow-forms allow-modals allow-downloads';
const PAGE_POLICY = `${contentSecurityPolicy(false)}; ${SANDBOX}`;
/** The host's own script needs the sandbox to allow scripts; the document has none that may run. */
const PLAIN_POLICY = `default-src 'none'; connect-src 'self'; img-src data:; style-src 'unsafe-inline'; ${SANDBOX}`;

export interface PageServerOptions {
  /** Folder of the built pages. */
  pages(): string;
  page(id: number): WebPage | undefined;
  /** Where the document of the browser's first window is, once that is known. */
  first: Promise<string>;
  /** Answers what lies below "desk". */
  desk(path: string, request: IncomingMessage, response: ServerResponse): unknown;
}

export interface HostServer {
  port: number;
  /** First part of every path; a caller without it gets nothing. */
  token: string;
  /** Waits until no document is connected any more: by then its last words have arrived. */
  quiet(): Promise<void>;
}

/** Serves the pages, their bridge and the desk on the loopback address. */
export async function startServer({ pages, page, first, desk }: PageServerOptions): Promise<HostServer> {
  const token = randomBytes(24).toString('base64url');
  let opened: Promise<WebSocketServer> | undefined;
  /** Read when the first page connects: the browser starts sooner without. */
  async function openSockets() {
    const { WebSocketServer } = await import('ws');
    // A message that is refused for its size would be sent again and again.
    return new WebSocketServer({ noServer: true, perMessageDeflate: false, maxPayload: 0 });
  }

  /** Every window has its document and bridge in a folder of its own; all share the other files. */
  function route(request: IncomingMessage): { page?: WebPage; path: string; document: string | null } | null {
    const { pathname, searchParams } = new URL(request.url ?? '', 'http://host');
    const [, first, ...rest] = decodeURIComponent(pathname).split('/');
    if (first !== token) return null;
    const own = page(Number(rest[0]));
    return { page: own, path: rest.slice(own ? 1 : 0).join('/'), document: searchParams.get('document') };
  }

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<unknown> {
    const asked = route(request);
    if (!asked) return response.writeHead(404).end();
    const { page: own, path } = asked;
    if (own && path === 'index.html') {
      const plain = await own.begin();
      const body = plain ?? (await readFile(join(pages(), path), 'utf8').catch(() => null));
      // Without an answer the browser says that the page could not be loaded, and so does the window.
      if (body === null) return response.destroy();
      response.setHeader('Content-Security-Policy', plain === null ? PAGE_POLICY : PLAIN_POLICY);
      response.setHeader('Cache-Control', 'no-store');
      return send(response, path, plain ?? body.replaceAll('="./', '="../'));
    }
    if (own && path === 'bridge') return send(response, 'answer.json', own.call(await text(request)));
    if (own && path === 'menu') {
      own.menu((await json(request)) as MenuCall);
      return response.writeHead(204).end();
    }
    if (path === FIRST) return response.writeHead(302, { Location: await first }).end();
    if (path === 'desk' || path.startsWith('desk/')) return desk(path.slice(5), request, response);
    const folder = pages();
    const file = join(folder, path);
    const body = file.startsWith(folder + sep) ? await readFile(file).catch(() => null) : null;
    return body ? send(response, file, body) : response.writeHead(404).end();
  }

  const server = createServer((request, response) => {
    response.setHeader('X-Content-Type-Options', 'nosniff');
    response.setHeader('Referrer-Policy', 'no-referrer');
    answer(request, response).catch((error) => {
      response.writeHead(500, { 'Content-Type': 'text/plain; charset=utf-8' });
      response.end(messageOf(error));
    });
  });
  server.on('upgrade', async (request, socket, head) => {
    const asked = route(request);
    if (asked?.path !== 'bridge' || !asked.page) return socket.destroy();
    const { page: own, document } = asked;
    opened ??= openSockets();
    const sockets = await opened;
    sockets.handleUpgrade(request, socket, head, (connection) => own.connect(document ?? '', connection));
  });
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  return {
    port: (server.address() as AddressInfo).port,
    token,
    async quiet() {
      const sockets = await opened;
      await Promise.all([...(sockets?.clients ?? [])].map((client) => once(client, 'close')));
    },
  };
}

function send(response: ServerResponse, file: string, body: string | Buffer) {
  response.setHeader('Content-Type', fileType(file));
  response.end(body);
}
