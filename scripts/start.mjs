/** Installs what is missing, builds, and opens the program. */
import { checkNode, openProgram } from './open.mjs';
import { must, setUp } from './setup.mjs';

checkNode();
setUp();
must('node', ['scripts/build.mjs']);
await openProgram();
