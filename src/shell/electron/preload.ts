import { contextBridge, ipcRenderer } from 'electron';
import type { PageFacts } from '../../bridge/index';
import { createPageGlobals, newDocumentId, type PageTransport } from '../../bridge/page';
import { type Listeners, listeners } from '../../lib/listeners';
import { type Answer, channels, FACTS } from './wire';

/** Runs in every page with the bridge before the page's own scripts, in a world of its own. */
const documentId = newDocumentId();

function unwrap(answer: Answer): unknown {
  if ('error' in answer) throw new Error(answer.error);
  return answer.value;
}

const subscribed = new Map<string, Listeners<unknown[]>>();
ipcRenderer.on(channels.event, (_event, channel: string, ...args: unknown[]) => subscribed.get(channel)?.call(...args));

const transport: PageTransport = {
  request: async (channel, args) => unwrap(await ipcRenderer.invoke(channels.request, channel, args, documentId)),
  notice: (channel, args) => ipcRenderer.send(channels.notice, channel, args, documentId),
  blocking: (channel, args) => unwrap(ipcRenderer.sendSync(channels.blocking, channel, args, documentId)),
  on(channel, listener) {
    const known = subscribed.get(channel) ?? listeners<unknown[]>();
    subscribed.set(channel, known);
    return known.add(listener);
  },
};

const facts = process.argv.find((arg) => arg.startsWith(FACTS))?.slice(FACTS.length) ?? '';
const globals = createPageGlobals(transport, JSON.parse(decodeURIComponent(facts)) as PageFacts);
for (const [name, value] of Object.entries(globals)) contextBridge.exposeInMainWorld(name, value);
