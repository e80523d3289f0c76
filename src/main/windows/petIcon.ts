import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import type { petIcon } from '../../bridge/petIcon';
import { type PetCosmetics, readCosmetics } from '../../shared/pet/look';
import type { Shell, ShellWindow } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import { attempt, writeAtomic } from '../storage/files';
import type { DataScope } from '../storage/scope';
import type { MainWindow, PageOptions } from './mainWindow';
import type { Windows } from './register';

interface Parts {
  shell: Pick<Shell, 'app' | 'system' | 'windows'>;
  windows: Pick<Windows, 'get' | 'set' | 'onMainReady'>;
  main: Pick<MainWindow, 'onOpen'>;
  scope: Pick<DataScope, 'resolve' | 'beforeScopeChange' | 'onScopeChange' | 'onGuestAdopted'>;
  pages: PageOptions;
}

interface Order {
  look: Partial<PetCosmetics>;
  /** The file of the user who is here now, also when another has come by the time the picture is ready. */
  target: string;
}

/** Lies beside the picture until that look is drawn: a program that ends before draws it at its next start. */
const wishOf = (target: string): string => `${target}.next`;
const remember = ({ look, target }: Order) => attempt(() => writeAtomic(wishOf(target), JSON.stringify(look)));
const forget = (target: string) => attempt(() => rmSync(wishOf(target), { force: true }));

const SIDE = 512;
/** Until the drawing is on the page. */
const SETTLE_MS = 500;
/** A page that never loads does not keep the next picture from being made. */
const PATIENCE_MS = 15_000;

/** Makes the user's pet the icon of the program, and keeps the picture for the next start of the same user. */
export function createPetIcon({ shell, windows, main, scope, pages }: Parts): HandlersOf<typeof petIcon> {
  const file = () => scope.resolve('pet-icon.png');
  let making: Order | undefined;
  /** Of the looks that come while one is drawn, only the newest is still worn. */
  let next: Order | undefined;
  let before: Uint8Array | undefined;

  function show(picture: Uint8Array | undefined) {
    if (!picture?.length) return;
    shell.system.setAppIcon(picture);
    windows.get('main')?.setIcon(picture);
  }

  main.onOpen(() => show(read(file())));
  scope.beforeScopeChange(() => {
    before = read(file());
  });
  scope.onGuestAdopted(() => {
    attempt(() => before && writeAtomic(file(), before));
    for (const order of [making, next]) {
      if (!order) continue;
      forget(order.target);
      order.target = file();
      remember(order);
    }
  });
  scope.onScopeChange(() => show(read(file()) ?? read(join(shell.app.resources, 'icon.png'))));

  const isNext = (target: string) => next?.target === target;
  async function makeAll() {
    while (next) {
      making = next;
      next = undefined;
      try {
        const picture = await draw(making.look);
        if (picture.length === 0) continue;
        writeAtomic(making.target, picture);
        if (!isNext(making.target)) forget(making.target);
        if (making.target === file()) show(picture);
      } catch {
        // the icon stays as it is
      }
    }
    making = undefined;
  }

  async function draw(look: Partial<PetCosmetics>): Promise<Uint8Array> {
    const window = shell.windows.open({
      title: 'Tovrin',
      look: 'hidden',
      background: '#00000000',
      bounds: { width: SIDE, height: SIDE },
      content: { query: { mode: 'peticon', cos: JSON.stringify(look) }, facts: pages.facts() },
      inspector: false,
    });
    windows.set('icon', window);
    let timer: ReturnType<typeof setTimeout> | undefined;
    const late = new Promise<never>((_, reject) => {
      timer = setTimeout(reject, PATIENCE_MS, new Error('The picture of the pet took too long'));
    });
    try {
      return await Promise.race([pictureOf(window), late]);
    } finally {
      clearTimeout(timer);
      window.destroy();
    }
  }

  function order(look: unknown) {
    next = { look: readCosmetics(look), target: file() };
    remember(next);
    if (!making) void makeAll();
  }
  const endWait = windows.onMainReady(() => {
    endWait();
    const wish = read(wishOf(file()));
    if (wish && !making) attempt(() => order(JSON.parse(String(wish))));
  });

  return { generate: ([look]) => order(look) };
}

async function pictureOf({ page }: ShellWindow): Promise<Uint8Array> {
  await new Promise<void>((resolve, reject) => {
    page.onLoaded(resolve);
    page.onLoadFailed((_, description) => reject(new Error(description || 'load failed')));
    page.onGone(({ reason }) => reject(new Error(reason)));
  });
  await new Promise((resolve) => setTimeout(resolve, SETTLE_MS));
  return page.capture();
}

function read(path: string): Uint8Array | undefined {
  try {
    return readFileSync(path);
  } catch {
    return undefined;
  }
}
