/** Everything that must hold before a change lands: types, format, lint and imports, then the tests. */
import { must, setUp } from './setup.mjs';

setUp();
must('npx', ['tsc', '--noEmit', '-p', '.']);
must('npx', ['biome', 'ci', '--error-on-warnings']);
must('node', ['scripts/build.mjs']);
must('npx', ['vitest', 'run', ...process.argv.slice(2)]);
