import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { vi } from 'vitest';
import type { DeskAct, DeskView, Switch } from '../../src/shell/chromium/deskView';

/**
 * The hands of a user at the desktop around a running program: `openDesk(app.folder).tray('Stop')`. Every operation
 * waits until there is what it names.
 */
export function openDesk(dataFolder: string) {
  const ask = async (path: string, body?: DeskAct): Promise<Response> => {
    const address = readFileSync(join(dataFolder, 'desk.url'), 'utf8');
    return fetch(`${address}/${path}`, body && { method: 'POST', body: JSON.stringify(body) });
  };
  const view = async () => (await (await ask('view')).json()) as DeskView;

  /** Waits until the desk shows what is looked for. */
  const until = <T>(find: (view: DeskView) => T): Promise<NonNullable<T>> =>
    vi.waitFor(async () => {
      const shown = await view();
      const found = find(shown);
      if (!found) throw new Error(`The desk never showed what ${find} looks for: ${JSON.stringify(shown, null, 1)}`);
      return found;
    });

  const act = (find: (view: DeskView) => DeskAct | undefined): Promise<void> =>
    vi.waitFor(async () => {
      const { status } = await ask('act', await until(find));
      if (status !== 204) throw new Error(`The desk has nothing for ${find}`);
    });

  return {
    view,
    until,
    clickTray: () => act(() => ({ do: 'tray' })),
    /** Labels on the way to the item. */
    tray: (...item: string[]) => act(() => ({ do: 'choose', from: 'tray', item })),
    menu: (...item: string[]) => act(() => ({ do: 'choose', from: 'menu', item })),
    /** In the menu that a right click has opened. */
    popUp: (...item: string[]) => act(() => ({ do: 'choose', from: 'popUp', item })),
    /** Clicks the button with this label in whichever question has one. */
    answer: (label: string) =>
      act(({ boxes }) => {
        const box = boxes.find(({ buttons }) => buttons.includes(label));
        return box && { do: 'answer', id: box.id, button: box.buttons.indexOf(label) };
      }),
    /** Closes the open question without an answer. */
    dismiss: () => act(({ boxes: [box] }) => box && { do: 'answer', id: box.id }),
    /** Gives the open file dialog a path; without one it is cancelled. */
    file: (path?: string) => act(({ files: [dialog] }) => dialog && { do: 'file', id: dialog.id, path }),
    /** Clicks the notification with this title, or one of its buttons. */
    notification: (title: string, label?: string) =>
      act(({ notifications }) => {
        const found = notifications.find((shown) => shown.title === title);
        if (!found || (label && !found.actions.includes(label))) return undefined;
        return { do: 'notification', id: found.id, part: label ? found.actions.indexOf(label) : 'body' };
      }),
    power: (event: 'suspend' | 'resume' | 'unlock' | 'shutdown') => act(() => ({ do: 'power', event })),
    turn: (which: Switch, on: boolean) => act(() => ({ do: 'switch', which, on })),
    clickDock: () => act(() => ({ do: 'activate' })),
    openLink: (address: string) => act(() => ({ do: 'link', address })),
  };
}
