/**
 * Brings a new machine to the point where the program builds: packages, and on Linux the browser that shows the pages.
 * Runs before any package is there, so it uses Node alone.
 */
import { spawn, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync, statSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = join(dirname(fileURLToPath(import.meta.url)), '..');

const parent = process.ppid;

export function run(command, args, options = {}) {
  const shell = process.platform === 'win32';
  // Only a shell finds npm there, and it parts what has blanks.
  const [file, words] = shell ? [[command, ...args.map((word) => `"${word}"`)].join(' '), []] : [command, args];
  const { status, error } = spawnSync(file, words, { cwd: root, stdio: 'inherit', shell, ...options });
  if (error) throw error;
  return status ?? 1;
}

/** Runs a command and ends this process with its code when it fails. */
export function must(command, args, options) {
  const status = run(command, args, options);
  if (status !== 0) process.exit(status);
}

/** Goes on as another program: that one ends when this process is asked to, and this process ends as it does. */
export function goOnAs(command, args, env = process.env) {
  const program = spawn(command, args, { cwd: root, stdio: 'inherit', env });
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => program.kill(signal));
  // Asked to end, npm ends only the shell between itself and this process.
  if (env.npm_lifecycle_event) setInterval(() => process.ppid === parent || program.kill('SIGTERM'), 200);
  program.on('exit', (code, signal) => process.exit(code ?? (signal ? 1 : 0)));
}

function installPackages() {
  const installed = join(root, 'node_modules', '.package-lock.json');
  const wanted = join(root, 'package-lock.json');
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(wanted).mtimeMs) return;
  console.log('Installing packages …');
  // The desktop shell's own binary is fetched on the first start that needs it.
  must('npm', ['ci', '--ignore-scripts', '--loglevel=error']);
}

/** Chromium, or a browser that is made of it, where people have one; null without any. */
export function findBrowser({ platform, env } = process) {
  if (env.TOVRIN_CHROMIUM) return env.TOVRIN_CHROMIUM;
  const places = {
    win32: {
      folders: [env.ProgramFiles, env['ProgramFiles(x86)'], env.LOCALAPPDATA],
      names: [
        'Google/Chrome/Application/chrome',
        'Chromium/Application/chrome',
        'Microsoft/Edge/Application/msedge',
      ].map((name) => `${name}.exe`),
    },
    darwin: {
      folders: [`${env.HOME}/Applications`, '/Applications'],
      names: ['Google Chrome', 'Chromium', 'Microsoft Edge'].map((name) => `${name}.app/Contents/MacOS/${name}`),
    },
    linux: {
      folders: env.PATH?.split(delimiter) ?? [],
      names: ['chromium', 'chromium-browser', 'google-chrome', 'microsoft-edge'],
    },
  };
  const { folders, names } = places[platform] ?? places.linux;
  for (const folder of folders) {
    for (const name of names) {
      try {
        accessSync(join(folder, name), constants.X_OK);
        return join(folder, name);
      } catch {
        // not here
      }
    }
  }
  return null;
}

const isDebian = () => {
  try {
    return /^ID(_LIKE)?=.*(debian|ubuntu)/m.test(readFileSync('/etc/os-release', 'utf8'));
  } catch {
    return false;
  }
};

/** The browser and the fonts that show every language and emoji. */
function installBrowser() {
  if (process.platform !== 'linux' || !isDebian() || process.getuid?.() !== 0) return;
  const fonts = ['fonts-noto-core', 'fonts-noto-cjk', 'fonts-noto-color-emoji'];
  const missing = fonts.filter((font) => !existsSync(`/usr/share/doc/${font}`));
  if (!findBrowser()) missing.unshift('chromium');
  if (missing.length === 0) return;
  console.log(`Installing ${missing.join(', ')} …`);
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  const quiet = { env, stdio: ['ignore', 'ignore', 'inherit'] };
  if (
    run('apt-get', ['update', '-q'], quiet) !== 0 ||
    run('apt-get', ['install', '-y', '-q', ...missing], quiet) !== 0
  ) {
    console.warn('These packages could not be installed; the program looks for Chromium on PATH.');
  }
}

export function setUp() {
  installPackages();
  installBrowser();
}
