import type { FileChoice, MessageBox } from '../contract';

/** The desk's content: everything that other systems draw around a program's windows. */
export interface DeskView {
  tray: { icon: string; tooltip: string; menu: MenuView[] } | null;
  menu: MenuView[];
  /** The menu of a right click, while it is open. */
  popUp: MenuView[];
  boxes: (MessageBox & { id: number })[];
  files: (FileChoice & { id: number; saves: boolean })[];
  notifications: { id: number; title: string; body: string; actions: string[] }[];
  switches: Record<Switch, boolean>;
  /** The picture that stands for the whole program. */
  appIcon: string | null;
  /** Addresses and folders that the program asked the system to open, the latest last. */
  opened: string[];
}

export type Switch = 'dark' | 'online' | 'opensAtLogin';

export type MenuPlace = 'tray' | 'menu' | 'popUp';

export interface MenuView {
  label: string;
  enabled: boolean;
  checked: boolean;
  shortcut?: string;
  items?: MenuView[];
}

/** An act of a person or a test at the desk. */
export type DeskAct =
  | { do: 'tray' }
  /** The labels on the way to the item. */
  | { do: 'choose'; from: MenuPlace; item: string[] }
  /** Without a button the box is closed. */
  | { do: 'answer'; id: number; button?: number }
  /** Without a path the dialog is cancelled. */
  | { do: 'file'; id: number; path?: string }
  | { do: 'notification'; id: number; part: 'body' | 'close' | number }
  | { do: 'power'; event: 'suspend' | 'resume' | 'unlock' | 'shutdown' }
  | { do: 'switch'; which: Switch; on: boolean }
  /** The program's icon is clicked, or one of its links. */
  | { do: 'activate' }
  | { do: 'link'; address: string };
