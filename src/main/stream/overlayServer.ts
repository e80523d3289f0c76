import { timingSafeEqual } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';

/**
 * Gives streaming software on this computer the page of the picture, and tells that page what to show. A request from
 * another address, or without the token, gets nothing.
 */
export interface OverlayServer {
  readonly port: number;
  /** How many places show it. */
  clients(): number;
  /** Tells everybody who has come with the present token, and sends the others away. */
  push(): void;
  stop(): Promise<void>;
}

interface Parts {
  port: number;
  /** Asked each time, so that a new one counts at once. */
  token(): string;
  payload(): object;
  /** The folder of the built pages. */
  pages: string;
}

export type ServerFailure = 'in-use' | 'failed';

const RETRY_MS = 2_000;
const KEEP_ALIVE_MS = 15_000;

const SECURITY_HEADERS = {
  'Cache-Control': 'no-store',
  'X-Content-Type-Options': 'nosniff',
  'Referrer-Policy': 'no-referrer',
  'Cross-Origin-Resource-Policy': 'same-origin',
};
const PAGE_CSP =
  "default-src 'none'; script-src 'self'; style-src 'self' 'unsafe-inline'; img-src 'self' data:; font-src 'self' data:; connect-src 'self'; base-uri 'none'; form-action 'none'; frame-ancestors 'none'";

const TYPES: Readonly<Record<string, string>> = {
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.json': 'application/json',
};

/** Takes as long wherever the two differ. */
function sameToken(one: string, other: string): boolean {
  const [a, b] = [Buffer.from(one), Buffer.from(other)];
  return a.length === b.length && timingSafeEqual(a, b);
}

interface Viewer {
  response: ServerResponse;
  token: string;
  /** It has not read the last frame yet: when it has, it gets the newest. */
  isBehind: boolean;
}

/** Fails with a `ServerFailure`. */
export async function startOverlayServer({ port, token, payload, pages }: Parts): Promise<OverlayServer> {
  const viewers = new Set<Viewer>();
  const frame = () => `data: ${JSON.stringify(payload())}\n\n`;

  /** Frames never pile up for one that does not read. */
  function send(viewer: Viewer, text: string): void {
    if (viewer.response.writableNeedDrain) viewer.isBehind = true;
    else viewer.response.write(text);
  }
  function leave(viewer: Viewer): void {
    viewers.delete(viewer);
    viewer.response.end();
  }

  function answer(response: ServerResponse, status: number, type: string, body: string | Buffer, more = {}): void {
    response.writeHead(status, { 'Content-Type': type, ...more, ...SECURITY_HEADERS }).end(body);
  }
  const deny = (response: ServerResponse, status: number, why: string) =>
    answer(response, status, 'text/plain; charset=utf-8', why);

  async function servePage(response: ServerResponse): Promise<void> {
    const page = await readFile(join(pages, 'overlay.html')).catch(() => null);
    if (!page) return deny(response, 503, 'Overlay page not built');
    answer(response, 200, 'text/html; charset=utf-8', page, { 'Content-Security-Policy': PAGE_CSP });
  }
  async function serveAsset(response: ServerResponse, name: string): Promise<void> {
    const type = TYPES[extname(name)];
    const file = type && (await readFile(join(pages, 'assets', name)).catch(() => null));
    if (!type || !file) return deny(response, 404, 'Not found');
    answer(response, 200, type, file);
  }
  function serveEvents({ method }: IncomingMessage, response: ServerResponse, given: string): void {
    response.writeHead(200, {
      'Content-Type': 'text/event-stream; charset=utf-8',
      Connection: 'keep-alive',
      ...SECURITY_HEADERS,
    });
    if (method === 'HEAD') return void response.end();
    const viewer: Viewer = { response, token: given, isBehind: false };
    viewers.add(viewer);
    response.on('close', () => viewers.delete(viewer));
    response.on('error', () => viewers.delete(viewer));
    response.on('drain', () => {
      if (!viewer.isBehind) return;
      viewer.isBehind = false;
      send(viewer, frame());
    });
    response.write(`retry: ${RETRY_MS}\n\n${frame()}`);
  }

  async function serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { headers, method = '', url = '/' } = request;
    const bound = (server.address() as AddressInfo | null)?.port;
    if (headers.host !== `127.0.0.1:${bound}` && headers.host !== `localhost:${bound}`) {
      return deny(response, 403, 'Forbidden');
    }
    if (method !== 'GET' && method !== 'HEAD') return deny(response, 405, 'Method not allowed');
    const { pathname, searchParams } = new URL(url, `http://127.0.0.1:${bound}`);
    const given = searchParams.get('k') ?? '';
    const asset = /^\/assets\/([A-Za-z0-9._-]+)$/.exec(pathname)?.[1];
    if (asset) return serveAsset(response, asset);
    if (!['/overlay', '/overlay/', '/overlay/events'].includes(pathname)) return deny(response, 404, 'Not found');
    if (!sameToken(given, token())) return deny(response, 403, 'Forbidden');
    if (pathname === '/overlay/events') return serveEvents(request, response, given);
    // From there the page would not find its files.
    if (pathname.endsWith('/')) {
      response.writeHead(302, { Location: url.replace('/overlay/', '/overlay'), ...SECURITY_HEADERS }).end();
      return;
    }
    return servePage(response);
  }

  const server: Server = createServer((request, response) => {
    serve(request, response).catch(() => {
      if (response.headersSent) response.destroy();
      else deny(response, 500, 'Error');
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', ({ code }: NodeJS.ErrnoException) => {
      reject((code === 'EADDRINUSE' ? 'in-use' : 'failed') satisfies ServerFailure);
    });
    server.listen(port, '127.0.0.1', resolve);
  });
  server.on('error', () => {});
  const keepAlive = setInterval(() => {
    for (const viewer of viewers) if (!viewer.response.writableNeedDrain) viewer.response.write(': keep-alive\n\n');
  }, KEEP_ALIVE_MS);

  return {
    port: (server.address() as AddressInfo).port,
    clients: () => viewers.size,
    push() {
      if (viewers.size === 0) return;
      const current = token();
      const text = frame();
      for (const viewer of [...viewers]) {
        if (sameToken(viewer.token, current)) send(viewer, text);
        else leave(viewer);
      }
    },
    async stop() {
      clearInterval(keepAlive);
      for (const viewer of [...viewers]) leave(viewer);
      await new Promise<void>((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      });
    },
  };
}
