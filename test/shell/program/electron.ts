import { createShell } from '../../../src/shell/electron/shell';
import { obey } from './inside';

void obey(await createShell());
