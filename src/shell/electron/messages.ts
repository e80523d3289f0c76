import { type IpcMainEvent, type IpcMainInvokeEvent, ipcMain } from 'electron';
import { messageOf } from '../../lib/errors';
import type { PageServer, Sender, Shell, ShellPage } from '../contract';
import { isProgramPage } from './pages';
import { type Answer, channels } from './wire';

interface Message {
  channel: string;
  args: unknown[];
  from: Sender;
}

/** `pages` are those that have the bridge, by their id. */
export function createMessages(pages: ReadonlyMap<number, ShellPage>): Shell['messages'] {
  /**
   * Only the main frame of the program's own page is listened to. No other frame has the bridge: a message without one
   * is the last word of a document that is being left.
   */
  function read({ sender, senderFrame }: IpcMainEvent | IpcMainInvokeEvent, sent: unknown[]): Message {
    const page = pages.get(sender.id);
    if (!page || (senderFrame && (senderFrame.parent || !isProgramPage(senderFrame.url)))) {
      throw new Error('This page has no bridge');
    }
    const [channel, args, document] = sent;
    if (typeof channel !== 'string' || !Array.isArray(args) || typeof document !== 'string') {
      throw new Error('No message of the bridge');
    }
    return { channel, args, from: { page, document } };
  }

  const failure = (error: unknown): Answer => ({ error: messageOf(error) });

  return {
    serve(server: PageServer) {
      ipcMain.handle(channels.request, async (event, ...sent: unknown[]): Promise<Answer> => {
        try {
          const { channel, args, from } = read(event, sent);
          return { value: await server.request(channel, args, from) };
        } catch (error) {
          return failure(error);
        }
      });
      ipcMain.on(channels.notice, (event, ...sent: unknown[]) => {
        try {
          const { channel, args, from } = read(event, sent);
          server.notice(channel, args, from);
        } catch (error) {
          console.error(error);
        }
      });
      ipcMain.on(channels.blocking, (event, ...sent: unknown[]) => {
        try {
          const { channel, args, from } = read(event, sent);
          event.returnValue = { value: server.blocking(channel, args, from) } satisfies Answer;
        } catch (error) {
          event.returnValue = failure(error);
        }
      });
    },
  };
}
