import { join } from 'node:path';
import { startCore } from '../../main/core';
import { createShell } from './shell';

const scripts = import.meta.dirname;
const root = join(scripts, '..', '..');

const shell = createShell({
  pages: join(root, 'out', 'pages'),
  scripts,
  resources: join(root, 'resources'),
  packaged: process.env.TOVRIN_PACKAGED === '1',
  appStore: process.env.TOVRIN_APP_STORE === '1',
});
await startCore(shell, { hangWatch: join(scripts, 'hangWatch.js') });
