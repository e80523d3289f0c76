import childProcess from 'node:child_process';
import { readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { acts } from './moment';

/**
 * A stand-in of the `electron` module, written from its documentation and typings, for tests where Electron itself is not
 * installed. The program runs on Node; its windows are pages of a browser that nobody sees. It is strict: what Electron
 * refuses too early, too late or of the wrong kind throws here too.
 *
 * A test sets these in the environment of a program that it starts.
 */
const { env } = process;

/** The folder of resources of a packed program, which lies there as `app.asar`. */
const resources = env.STAND_IN_RESOURCES;
export const isPackaged = resources !== undefined;
/** Electron's own arguments end where the program's folder stands; a packed program needs none. */
const [, , ...given] = process.argv;
export const appFolder = resources ? join(resources, 'app.asar') : String(given[0]);
/** The program's arguments, the executable and this stand-in left out. */
export const args = given;
export const executable = [process.execPath, join(import.meta.dirname, 'start.js')] as const;

/** The program's own `package.json`. */
export const manifest = JSON.parse(readFileSync(join(appFolder, 'package.json'), 'utf8')) as Record<
  'main' | 'version' | 'productName',
  string
>;

export const appData = env.XDG_CONFIG_HOME ?? tmpdir();
/** A packed program heeds no such setting, yet tests want to see its pages. */
export const debugPort = isPackaged ? env.TOVRIN_DEBUG_PORT : undefined;
export const browserPath = env.TOVRIN_CHROMIUM;
/** Without its task bar. */
export const screenHeight = Number(env.STAND_IN_SCREEN || 1000);
/** Answers in place of all the web; without it there is none. */
export const site = env.STAND_IN_SITE;

/** The system that the program believes it is on. */
export const platform = (env.STAND_IN_PLATFORM ?? process.platform) as NodeJS.Platform;

/** The build for the Mac App Store, in its sandbox. */
export const mas = env.STAND_IN_MAS === '1';

export function dressProcess(): void {
  if (platform === 'win32') catchInstallers();
  process.argv = [process.execPath, ...args];
  Object.defineProperty(process, 'platform', { value: platform });
  Object.assign(process, {
    type: 'browser',
    ...(mas && { mas }),
    resourcesPath: resources ?? join(import.meta.dirname, 'resources'),
  });
}

/** No installer runs here: the command is printed. */
function catchInstallers(): void {
  const { spawn } = childProcess;
  let refuses = false;
  acts.refuseUpdates = (on: boolean) => {
    refuses = on;
  };
  const caught = (file: string, args: string[], options: object) => {
    // A file that is no program fails as one that the system blocks.
    if (refuses || !file.endsWith('.exe')) return spawn(file, args, options);
    console.log(`starts ${basename(file)} ${args.join(' ')}`);
    return spawn(process.execPath, ['--version'], { stdio: 'ignore' });
  };
  Object.assign(childProcess, { spawn: caught });
}
