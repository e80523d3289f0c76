import { served } from '../../bridge/index';
import type { Area, CoreSide, EventArgs, Operation } from '../../bridge/operation';
import type { PageServer, Sender, ShellPage } from '../../shell/contract';

/** A handler for every operation of every area: an area that is left out does not compile. */
export type Handlers = { readonly [A in keyof typeof served]: CoreSide<(typeof served)[A], Sender> };

/** The handlers of one area, as its module exports them. */
export type HandlersOf<A extends Area> = CoreSide<A, Sender>;

type Handler = (args: readonly unknown[], from: Sender) => unknown;

/** Joins the handlers to their channels; a channel that two operations claim stops the start. */
export function pageServer(handlers: Handlers, onFailure: (channel: string, error: unknown) => void): PageServer {
  const channels = new Map<string, { kind: string; handler: Handler }>();
  for (const [areaName, area] of Object.entries(served)) {
    for (const [name, { kind, channel }] of Object.entries(area as Area)) {
      if (channels.has(channel)) throw new Error(`The channel ${channel} is declared twice`);
      const handler = (handlers as unknown as Record<string, Record<string, Handler>>)[areaName]?.[name];
      if (kind !== 'event' && !handler) throw new Error(`Nothing serves ${areaName}.${name}`);
      channels.set(channel, { kind, handler: handler ?? (() => undefined) });
    }
  }
  const find = (kind: string, channel: string): Handler => {
    const found = channels.get(channel);
    if (found?.kind !== kind) throw new Error(`No ${kind} is called ${channel}`);
    return found.handler;
  };
  return {
    request: async (channel, args, from) => find('request', channel)(args, from),
    blocking: (channel, args, from) => find('blocking', channel)(args, from),
    notice(channel, args, from) {
      try {
        find('notice', channel)(args, from);
      } catch (error) {
        onFailure(channel, error);
      }
    },
  };
}

/** Tells one page; false when there is no page to tell. */
export const tell = <O extends Operation<'event'>>(
  page: ShellPage | undefined,
  event: O,
  ...payload: EventArgs<O>
): boolean => page?.send(event.channel, ...payload) ?? false;
