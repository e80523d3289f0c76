import type { IncomingMessage, ServerResponse } from 'node:http';
import { json } from 'node:stream/consumers';
import type { Desk } from './desk';
import page from './desk.html?raw';
import type { DeskAct } from './deskView';

const POLICY = "default-src 'none'; script-src 'self'; style-src 'unsafe-inline'; img-src data:; connect-src 'self'";

/** The desk as a page that updates itself, and as plain data for programs. `script` is the built `deskPage.ts`. */
export function serveDesk(desk: Desk, script: string) {
  const watchers = new Set<ServerResponse>();
  const tell = (watcher: ServerResponse) => watcher.write(`data: ${JSON.stringify(desk.view())}\n\n`);
  desk.onChange(() => watchers.forEach(tell));

  return async (path: string, request: IncomingMessage, response: ServerResponse): Promise<void> => {
    const send = (type: string, body: string) => void response.writeHead(200, { 'Content-Type': type }).end(body);
    switch (path) {
      case '':
        response.setHeader('Content-Security-Policy', POLICY);
        return send('text/html; charset=utf-8', page);
      case 'script.js':
        return send('text/javascript', script);
      case 'view':
        return send('application/json', JSON.stringify(desk.view()));
      case 'act':
        response.writeHead(desk.act((await json(request)) as DeskAct) ? 204 : 409).end();
        return;
      case 'events':
        response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
        watchers.add(response);
        response.on('close', () => watchers.delete(response));
        tell(response);
        return;
      default:
        response.writeHead(404).end();
    }
  };
}
