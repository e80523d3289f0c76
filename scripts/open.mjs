/** Opens the built program in the desktop host of this system. */
import { join } from 'node:path';
import { goOnAs, root, run } from './setup.mjs';

const shell = process.env.TOVRIN_SHELL ?? (process.platform === 'linux' ? 'chromium' : 'electron');

function stop(message) {
  console.error(message);
  process.exit(1);
}

/** Ends this process when the program cannot open here: before anything is installed or built for it. */
export function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (shell === 'electron' && (major < 22 || (major === 22 && minor < 12))) {
    stop(`Tovrin opens in Electron here, which needs Node 22.12 or newer. This is Node ${process.versions.node}.`);
  }
}

export async function openProgram(env = process.env) {
  const args = process.argv.slice(2);
  let command = process.execPath;
  let script = join(root, 'out', 'core', 'chromium.js');
  if (shell === 'electron') {
    if (run('node', ['node_modules/electron/install.js']) !== 0) {
      stop('Electron could not be fetched. The first start needs the internet; try again when there is a connection.');
    }
    // The package answers the path of its program.
    command = (await import('electron')).default;
    script = root;
    // Chromium refuses to run sandboxed as root.
    if (process.platform === 'linux' && process.getuid() === 0) args.push('--no-sandbox');
  }
  goOnAs(command, [script, ...args], env);
}
