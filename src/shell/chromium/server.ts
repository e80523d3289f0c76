import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, sep } from 'node:path';
import { text } from 'node:stream/consumers';
import { WebSocketServer } from 'ws';
import { contentSecurityPolicy } from '../policy';
import type { WebPage } from './webPage';

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.mp3': 'audio/mpeg',
  '.ogg': 'audio/ogg',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** No new windows, and no other page in this one's place. */
const SANDBOX = 'sandbox allow-scripts allow-same-origin allow-forms allow-modals allow-downloads';
const PAGE_POLICY = `${contentSecurityPolicy}; ${SANDBOX}`;
/** The host's own script needs the sandbox to allow scripts; the document has none that may run. */
const PLAIN_POLICY = `default-src 'none'; img-src data:; style-src 'unsafe-inline'; ${SANDBOX}`;

export interface PageServerOptions {
  /** Folder of the built pages. */
  pages: string;
  page(id: number): WebPage | undefined;
  /** Answers what lies below "desk". */
  desk(path: string, request: IncomingMessage, response: ServerResponse): unknown;
}

export interface HostServer {
  port: number;
  /** First part of every path; whoever does not know it gets nothing. */
  token: string;
  /** Waits until no document is connected any more: by then its last words have arrived. */
  quiet(): Promise<void>;
}

/** Serves the pages, their bridge and the desk on the loopback address. */
export async function startServer({ pages, page, desk }: PageServerOptions): Promise<HostServer> {
  const token = randomBytes(24).toString('base64url');
  const sockets = new WebSocketServer({ noServer: true, perMessageDeflate: false });

  /** What follows the token, or null. */
  const route = (request: IncomingMessage): { path: string; query: URLSearchParams } | null => {
    const { pathname, searchParams } = new URL(request.url ?? '', 'http://host');
    const prefix = `/${token}/`;
    return pathname.startsWith(prefix)
      ? { path: decodeURIComponent(pathname.slice(prefix.length)), query: searchParams }
      : null;
  };
  const bridgeOf = (path: string) => (path.startsWith('bridge/') ? page(Number(path.slice(7))) : undefined);

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<unknown> {
    const asked = route(request);
    if (!asked) return response.writeHead(404).end();
    const { path, query } = asked;
    if (path === 'index.html' || path === 'plain.html') {
      const document = await page(Number(query.get('window')))?.begin();
      response.setHeader('Content-Security-Policy', document ? PLAIN_POLICY : PAGE_POLICY);
      response.setHeader('Cache-Control', 'no-store');
      const body = document ?? (await readFile(join(pages, path)).catch(() => null));
      // Without an answer the browser says that the page could not be loaded, and so does the window.
      return body === null ? response.destroy() : send(response, '.html', body);
    }
    const bridge = bridgeOf(path);
    if (bridge) return send(response, '.json', bridge.call(await text(request)));
    if (path.startsWith('desk')) return desk(path.slice(5), request, response);
    const file = join(pages, path);
    const body = file.startsWith(pages + sep) ? await readFile(file).catch(() => null) : null;
    return body ? send(response, extname(file), body) : response.writeHead(404).end();
  }

  const server = createServer((request, response) => {
    response.setHeader('X-Content-Type-Options', 'nosniff');
    response.setHeader('Referrer-Policy', 'no-referrer');
    answer(request, response).catch((error) => {
      response.writeHead(500, { 'Content-Type': 'text/plain; charset=utf-8' });
      response.end(error instanceof Error ? error.message : String(error));
    });
  });
  server.on('upgrade', (request, socket, head) => {
    const asked = route(request);
    const bridge = asked && bridgeOf(asked.path);
    if (!bridge) return socket.destroy();
    sockets.handleUpgrade(request, socket, head, (connection) =>
      bridge.connect(asked.query.get('document') ?? '', connection),
    );
  });
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  return {
    port: (server.address() as AddressInfo).port,
    token,
    async quiet() {
      await Promise.all([...sockets.clients].map((client) => once(client, 'close')));
    },
  };
}

export function send(response: ServerResponse, type: string, body: string | Buffer) {
  response.setHeader('Content-Type', TYPES[type] ?? 'application/octet-stream');
  response.end(body);
}
