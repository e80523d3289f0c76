import { tryContract } from './contract';

tryContract('chromium');
