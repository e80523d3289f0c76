import { createShell } from '../../../src/shell/chromium/shell';
import { obey } from './inside';

await obey(createShell({ packaged: false, appStore: false }));
