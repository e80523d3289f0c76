/*
 * Starts the core on this shell; a flag counts only when exactly "1".
 */
import { startCore } from '../../main/core';
import { createShell } from './shell';

const { TOVRIN_PACKAGED, TOVRIN_APP_STORE } = process.env;
const shell = createShell({ packaged: TOVRIN_PACKAGED === '1', appStore: TOVRIN_APP_STORE === '1' });
await startCore(shell);
