/** Prints the figures that the program should keep to, and ends with 1 when one of them does not hold. */
import { runnerImport } from 'vite';
import { buildAll } from './build.mjs';
import { root, setUp } from './setup.mjs';

setUp();
process.chdir(root);
await buildAll();

/**
 * Vite runs the TypeScript of a bench module without the project's configuration; the name is that
 * of a file in scripts/bench.
 */
const load = async (name) => (await runnerImport(`${root}/scripts/bench/${name}.ts`, { configFile: false })).module;
const { measureDocuments } = await load('documents');
const { measureProgression } = await load('progression');
const { measureSkies } = await load('skies');
const { measureSnapshots } = await load('snapshots');
const program = await load('program');
const { mediansInTurn } = await load('medians');
const { measureCrowd, measurePlay, measureVillage } = await load('pets');

let failed = false;
/**
 * A value equal to its limit still holds, and NaN does not, since no comparison with it is true.
 * One figure out of bounds sets the flag for good, yet the run goes on, so that the later ones are
 * printed too.
 */
function print(what, value, limit, unit) {
  const holds = value <= limit;
  failed ||= !holds;
  // Some are only to be known.
  const bound = Number.isFinite(limit) ? `   (${limit.toFixed(1)})` : '';
  console.log(`${holds ? '  ' : '! '}${what.padEnd(62)} ${value.toFixed(1).padStart(7)} ${unit}${bound}`);
}

/**
 * The limit comes from an empty page measured in the same run, so it moves with the speed of the
 * machine: at 200 ms for the empty page, the start may take 360 ms.
 */
const [empty, start] = await mediansInTurn(7, program.emptyPage, program.start);
print('start until the page reports ready; 1.8 times an empty page', start, 1.8 * empty, 'ms');
print('scripts before the first frame of the panel, compressed', (await program.firstScripts()) / 1000, 200, 'kB');
const [countries, zones] = await mediansInTurn(5, program.openCountries, program.openZones);
print('the list of time zones opens; three times that of countries', zones, 3 * countries, 'ms');
/**
 * Both are shares of one, so 100 turns them into percent, and 150 carries the factor 1.5 as well.
 * With 0.02 for the focus tab the limit is 3.0 %; a crowd of 0.025 prints 2.5 and holds.
 */
const [focus, crowd] = await measureCrowd();
print('a page with 200 pets of other people; 1.5 times the focus tab', 100 * crowd, 150 * focus, '%');
const [quiet, village] = await measureVillage();
print('a village with twelve pets; 1.5 times the focus tab', 100 * village, 150 * quiet, '%');
const { measurePicture, measureRoom } = await load('stream');
const [still, streamed] = await measurePicture();
print('the picture on a stream; no more than one thing that breathes', 100 * streamed, 100 * still, '%');
const [breathes, plays] = await measurePlay();
print('the pet holds a thing; three times one that breathes', 100 * plays, 300 * breathes, '%');

/**
 * Ten times the tasks may take only twice the time, so a page whose whole work grows in step with
 * the list does not pass.
 */
const few = await program.recurringTasks(20);
const all = await program.recurringTasks(200);
print('the page of 200 recurring tasks opens; twice that of 20', all.opens, 2 * few.opens, 'ms');
print('its work on each frame while it scrolls', all.scrolls, program.FRAME_MS, 'ms');

const { measureOthers } = await load('others');
const others = await measureOthers();
print('the same while 300 friends scroll', others.friends, program.FRAME_MS, 'ms');
print('the same with 1,000 notices', others.notices, program.FRAME_MS, 'ms');
print('the same with 200 members of a group', others.members, program.FRAME_MS, 'ms');

const { month, year } = await program.calendar();
print('the calendar shows a year; five times a month', year, 5 * month, 'ms');
const alone = await program.hallAtRest();
print('every badge earned and nobody near; 1.5 times the focus tab', alone.page * 100, alone.focus * 150, '%');

const { editAfter } = await load('edits');
/**
 * 1095 is 3 * 365 days. The entries are awaited in turn, so the two measurements do not run at
 * once and disturb each other.
 */
const [fresh, longTime] = [await editAfter(0), await editAfter(1095)];
print('an edit with three years of days; three times one with none', longTime, 3 * fresh, 'ms');
const { measureMotion } = await load('motion');
/**
 * The new names are needed: breathes and alone are constants of this module already, and declaring
 * them twice is a syntax error.
 */
const { breathes: one, inUse, alone: left } = await measureMotion();
print('Focus in use; three times a page on which one thing breathes', inUse.focus * 100, one * 300, '%');
print('Today in use; the same', inUse.today * 100, one * 300, '%');
print('Focus and nobody near; no more than that page', left.focus * 100, one * 100, '%');
print('Today and nobody near; the same', left.today * 100, one * 100, '%');

const { gallery, skyAtRest } = await load('gallery');
const nights = [await gallery(20), await gallery(364)];
print('the gallery opens with a year of nights; twice 20 of them', nights[1], 2 * nights[0], 'ms');
const { charts } = await load('charts');
/**
 * 3,652 days are about 120 times 30, but may take only twice as long to open.
 */
const [months, decade] = [await charts(30), await charts(3652)];
print('the charts open with ten years of days; twice a month of them', decade, 2 * months, 'ms');
const sky = await skyAtRest();
print("today's sky and nobody near; 1.5 times the focus tab", sky.page * 100, sky.focus * 150, '%');
const { pausedStory } = await load('stories');
const story = await pausedStory();
print('a paused story; 1.5 times the focus tab', story.story * 100, story.focus * 150, '%');

/**
 * These figures come without a promise. Their limits are fixed milliseconds, so unlike the ratios
 * above they do not give way on a slower machine.
 */
const { changeTasks, readYear } = measureDocuments();
print('one change to 1,000 tasks with 5,000 steps', changeTasks, 15, 'ms');
print('a year of days read', readYear, 100, 'ms');
const growth = measureProgression();
print('a year of growth read and shown', growth.readYear, 100, 'ms');
print('a year of growth merged with that of another device', growth.merge, 100, 'ms');
const skies = measureSkies();
print('a year of skies read', skies.readYear, 100, 'ms');
print('a year of skies merged with those of another device', skies.merge, 100, 'ms');
print('a year of days merged and compared with that of another device', measureSnapshots(), 200, 'ms');
const { checkPlan } = await load('plans');
// Ten times the tasks may cost 15 times the time: work that grows in step with them passes with
// room to spare, while comparing each task with every other would cost about 100 times.
print('a plan of 2,000 recurring tasks checked; 15 times one of 200', checkPlan(2000), 15 * checkPlan(200), 'ms');

const { measureMusic } = await load('music');
/**
 * Kept for the part for Linux too, which prints the figures of the core from it.
 */
const music = await measureMusic();
// It tells the other windows its position each second, which takes about as much again.
print('the player with a track; three times an empty page that plays it', music.track * 100, music.empty * 300, '%');
print('a noise after 50 others; 1.2 times the first', music.changed * 100, music.first * 120, '%');

// Elsewhere these figures are neither measured nor printed, so a run on another system can end
// with 0 without having judged them.
if (process.platform === 'linux') {
  const { measureScenes } = await load('scenes');
  const scenes = await measureScenes();
  print('the stars in view and nobody near; 1.5 times the frozen ones', scenes.stars * 100, scenes.frozen * 150, '%');
  // Any finite value holds against this limit, and the bound is left out of the line.
  print('a scene with rain', scenes.rain * 100, Number.POSITIVE_INFINITY, '%');
  print('memory of the panel after 60 scenes; 1.3 times that before', scenes.after, scenes.before * 1.3, 'MB');
  const { measureCelebrations } = await load('celebrations');
  const papers = await measureCelebrations();
  print('memory of the panel after 50 celebrations; 1.2 times that after one', papers.last, papers.first * 1.2, 'MB');
  const { measurePages } = await load('pages');
  const pages = await measurePages();
  print('memory of the panel after 5 rounds of pages; 1.2 times that after one', pages.last, pages.first * 1.2, 'MB');
  print('core while a track plays behind a hidden panel', music.core.processor * 100, 0.5, '%');
  print('its memory', music.core.memory, 100, 'MB');
  const [focuses, shown] = await measureRoom();
  print('core with a room of 30 on a stream; twice a focus without', 100 * shown, 200 * focuses, '%');
  const { processor, memory } = await program.atRest(60);
  print('core at rest, share of one processor', processor * 100, 0.5, '%');
  print('core at rest, memory', memory, 100, 'MB');
}
// Ends the process even if something still keeps it alive. A measurement that throws does not come
// this far; its error ends the run with a code other than 0.
process.exit(failed ? 1 : 0);
