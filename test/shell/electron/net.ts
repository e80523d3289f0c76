import { existsSync, readFileSync } from 'node:fs';
import { type RequestOptions, request } from 'node:http';
import { fileURLToPath } from 'node:url';
import type { CustomScheme } from 'electron';
import { needsReady, note, onlyBeforeReady } from './moment';
import { site } from './setting';

type Handler = (request: Request) => Promise<Response> | Response;

let schemes: string[] | undefined;
const handlers = new Map<string, Handler>();

export const protocol = {
  registerSchemesAsPrivileged(all: CustomScheme[]) {
    onlyBeforeReady('protocol.registerSchemesAsPrivileged');
    if (schemes) throw new Error('protocol.registerSchemesAsPrivileged can only be called once');
    schemes = all.map(({ scheme }) => scheme);
  },
  handle(scheme: string, handler: Handler) {
    needsReady('protocol');
    if (!schemes?.includes(scheme)) throw new Error(`Pages of ${scheme} would lack their storage`);
    handlers.set(scheme, handler);
  },
};

export async function answer(address: string): Promise<Response> {
  const handler = handlers.get(new URL(address).protocol.slice(0, -1));
  if (!handler) throw new Error(`Nobody answers for ${address}`);
  return handler(new Request(address));
}

/** How the browser engine calls what Node calls otherwise. */
const FAILURES: Record<string, string> = {
  ECONNREFUSED: 'net::ERR_CONNECTION_REFUSED',
  ECONNRESET: 'net::ERR_CONNECTION_RESET',
};

export const net = {
  isOnline: () => true,
  async fetch(input: string | Request, init?: RequestInit): Promise<Response> {
    needsReady('net.fetch');
    if (typeof input !== 'string') throw new TypeError('The tests know addresses only');
    const { protocol, hostname, pathname, search } = new URL(input);
    if (protocol === 'file:') {
      const file = fileURLToPath(input);
      if (!existsSync(file)) throw new Error('net::ERR_FILE_NOT_FOUND');
      // The engine knows the type, but need not say so.
      return new Response(readFileSync(file));
    }
    note('fetch')(input, init?.cache, init?.credentials);
    const isNear = hostname === '127.0.0.1';
    if (!isNear && !site) throw new Error('net::ERR_INTERNET_DISCONNECTED');
    return fetch(isNear ? input : site + pathname + search, init).catch((error) => {
      if (init?.signal?.aborted) throw new DOMException('The operation was aborted.', 'AbortError');
      throw new Error(FAILURES[error?.cause?.code] ?? 'net::ERR_FAILED');
    });
  },
  request({ session, redirect, ...options }: RequestOptions & { session?: unknown; redirect?: string }) {
    needsReady('net.request');
    return request(options);
  },
};
