/** Installs what is missing, builds, and opens the program in the desktop host of this system. */
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { must, root, setUp } from './setup.mjs';

setUp();
must('node', ['scripts/build.mjs']);

const shell = process.env.TOVRIN_SHELL ?? (process.platform === 'linux' ? 'chromium' : 'electron');
const args = process.argv.slice(2);

let command = process.execPath;
let script = join(root, 'out', 'core', 'chromium.js');
if (shell === 'electron') {
  // The package answers the path of its binary, after fetching it where it is missing.
  must('node', ['node_modules/electron/install.js']);
  command = (await import('electron')).default;
  script = root;
}

const program = spawn(command, [script, ...args], { cwd: root, stdio: 'inherit' });
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => program.kill(signal));
program.on('exit', (code, signal) => process.exit(code ?? (signal ? 1 : 0)));
