import { expect, test } from 'vitest';
import type { Json } from '../../shared/read';
import { readSkyDay } from '../../shared/sky/read';
import type { SkyDay } from '../../shared/sky/sky';
import type { PastDay } from '../day/history';
import { createPast } from './past';

const [FIRST, SECOND, THIRD] = ['2020-03-01', '2020-03-02', '2020-03-03'];

const row = (id: string, more: Json = {}) => ({
  id,
  title: id,
  done: true,
  chunks: [{ id: `${id} 1`, title: 'Step', done: true }],
  ...more,
});
const day = (date: string, ...tasks: Json[]) => ({ date, tasks, freeFocusSeconds: 60 });
const night = (date: string, more: Json = {}) =>
  readSkyDay({
    date,
    shapeId: '7',
    dots: [{ id: `star ${date}`, ts: 5, type: 'taskDone', color: '#fff', pointIndex: 0 }],
    ...more,
  }) as SkyDay;

const HISTORY = [day(FIRST, row('tea')), day(SECOND, row('run')), day(THIRD, row('call'))];
const GALLERY = [night(FIRST), night(SECOND), night(THIRD)];

interface Device {
  history?: readonly Json[];
  gallery?: readonly SkyDay[];
  deleted?: { tasks?: string[]; chunks?: string[] };
  growth?: Json;
  tagTime?: Json;
}

/** A device with three past days, and the same of them at the service. */
function start({ history = HISTORY, gallery = GALLERY, deleted = {}, growth = {}, tagTime = {} }: Device = {}) {
  const days = new Map(history.map(({ date, ...day }) => [date, day])) as unknown as ReadonlyMap<string, PastDay>;
  const past = createPast({
    history: { days: () => days },
    skies: { list: () => [...gallery], deletedMomentIds: () => [] },
    ledger: { load: () => ({ tasks: [], chunks: [], ...deleted }) as never },
    settings: { readTz: () => '' },
    scope: { onScopeChange: () => () => {} },
    progression: { getRaw: () => growth as never },
    countedTime: () => ({ tagTime }),
  });
  const take = (more: Json = {}, version = 1) =>
    past.take(version, JSON.stringify({ v: 2, history: HISTORY, tasks: [], gallery: GALLERY, ...more }));
  return { ...past, take };
}

const [, ...later] = HISTORY;

test.each<[string, Device, Json, string[]]>([
  ['nothing where both say the same', {}, {}, []],
  ['a task that is done here alone', { history: [day(FIRST, row('tea', { done: false })), ...later] }, {}, [FIRST]],
  ['a day that only this device has', {}, { history: later }, [FIRST]],
  ['a day that only the service has', { history: later }, {}, [FIRST]],
  ['a sky that was named', { gallery: [night(FIRST, { name: 'Kite' }), ...GALLERY.slice(1)] }, {}, [FIRST]],
  ['a past task that is on the list here', {}, {}, [SECOND]],
  ['one that another client still has on its list', {}, { tasks: [row('tea')] }, [FIRST]],
  ['the day of a list that was not turned', {}, { growth: { graceDay: SECOND }, tasks: [row('new')] }, [SECOND]],
  ['the day that a task on a list was planned for', {}, { tasks: [row('new', { plannedFor: FIRST })] }, [FIRST]],
  ['one that was deleted here', { deleted: { tasks: ['tea'] } }, {}, [FIRST]],
  ['a step that was deleted here', { deleted: { chunks: ['tea 1'] } }, {}, [FIRST]],
  ['a step that was deleted elsewhere', {}, { deletedChunkIds: ['tea 1'] }, [FIRST]],
  [
    'a task that is in another day too',
    {},
    { history: [day(FIRST, row('tea'), row('call')), ...later] },
    [FIRST, THIRD],
  ],
  [
    'a task without an id alone, where others have none either',
    { history: HISTORY.map(({ tasks: [{ id, ...task } = {}], ...day }) => ({ ...day, tasks: [task] })) },
    {
      history: HISTORY.map(({ tasks: [{ id, ...task } = {}], ...day }, at) => ({
        ...day,
        tasks: [{ ...task, done: at > 0 }],
      })),
    },
    [FIRST],
  ],
  ['a sky that was deleted elsewhere', {}, { deletedGalleryDates: [FIRST] }, [FIRST]],
  ['a moment that was taken back elsewhere', {}, { deletedMomentIds: [`star ${FIRST}@9`] }, [FIRST]],
  [
    'nothing where another client only writes it otherwise',
    {},
    {
      history: HISTORY.map(({ tasks, ...day }) => ({
        ...day,
        tasks: tasks.map((task) => ({ priority: null, ...task })),
      })),
      gallery: GALLERY.map((sky) => ({ ...sky, lines: {}, perfected: 0 })),
    },
    [],
  ],
])('a merge gets of the past: %s', (what, device, document, dates) => {
  const { take, compare } = start(device);
  take(document);
  expect(compare(1, what.includes('on the list here') ? ['run'] : [])?.dates).toEqual(dates);
});

test('of a day that another client has sent in parts, nothing is lost', () => {
  const { take, compare, complete } = start();
  const parts = [day(FIRST, row('tea')), day(FIRST, row('post'))];
  const skies = [night(FIRST), night(FIRST, { name: 'Kite' })];
  const rest = take({ history: [...later, ...parts], gallery: [...GALLERY.slice(1), ...skies] }) ?? '';
  expect(compare(1, [])).toMatchObject({ dates: [FIRST], there: { history: parts, gallery: skies } });
  const text = complete(1, rest, [])?.text ?? '';
  expect(JSON.parse(text)).toMatchObject({ history: [...later.toReversed(), ...parts], gallery: [...skies, {}, {}] });
});

test('growth and counted time get to the service without a page, with what only other clients count', () => {
  const growth: Json & { days: Json } = {
    ...{ waterCount: 2, graceDay: THIRD },
    days: { [FIRST]: { sessions: 1 }, [SECOND]: { sessions: 2 } },
  };
  const theirs = { theirs: 7, days: { [FIRST]: { sessions: 1, theirs: 8 } } };
  const tagTime = { [FIRST]: { tea: { here: 60 } } };
  const { take, compare, complete } = start({ growth, tagTime });
  const sentBy = (page: Json) => complete(1, JSON.stringify({ v: 2, ...page }), []);
  take({ growth: { ...theirs, graceDay: SECOND } });
  expect(compare(1, [])).toMatchObject({ countsDiffer: true, there: { growth: { graceDay: SECOND }, tagTime: {} } });
  // The list of the page has not turned yet.
  const sent = sentBy({ growth: { graceDay: SECOND } });
  expect(JSON.parse(sent?.text ?? '')).toMatchObject({
    growth: {
      ...{ waterCount: 2, graceDay: SECOND, theirs: 7 },
      days: { [FIRST]: { sessions: 1, theirs: 8 }, [SECOND]: { sessions: 2 } },
    },
    tagTime,
  });
  sent?.landed(2);
  expect(compare(2, [])?.countsDiffer).toBe(false);
  // Neither a reminder that found nobody nor a merge makes this device the one in use.
  Object.assign(growth, { nudgeDays: { [THIRD]: { water: { ignored: { here: 1 } } } }, overallXp: 187 });
  take({ growth: { ...JSON.parse(sent?.text ?? '').growth, overallXp: 186.53 }, tagTime }, 2);
  expect(compare(2, [])?.countsDiffer).toBe(false);
  growth.days[SECOND] = { sessions: 3 };
  expect(compare(2, [])?.countsDiffer).toBe(true);
});

test('the service gets the whole past again, in which the days that nobody changed stand as another client wrote them', () => {
  const theirs = { ...day(FIRST, row('tea', { mood: 'good' })), weather: 'rain' };
  const { take, compare, complete } = start({ history: [theirs, ...later] });
  const rest = JSON.parse(take({ history: [theirs, day(SECOND, row('jog')), later[1]], watch: 7 }) ?? '');
  expect(rest).toMatchObject({ watch: 7, history: [], gallery: [] });
  expect(compare(1, [])).toMatchObject({
    dates: [SECOND],
    here: { history: [day(SECOND, row('run'))] },
    there: { history: [day(SECOND, row('jog'))], gallery: [GALLERY[1]] },
  });

  const joined = (history: Json[]) => JSON.stringify({ ...rest, history, gallery: [night(SECOND, { name: 'Kite' })] });
  const whole = complete(1, joined([day(SECOND, row('jog'), row('run'))]), [SECOND]);
  expect(JSON.parse(whole?.text ?? '')).toMatchObject({
    ...rest,
    history: [later[1], day(SECOND, row('jog'), row('run')), theirs],
    gallery: [GALLERY[0], night(SECOND, { name: 'Kite' }), GALLERY[2]],
  });
  whole?.landed(2);

  // The next edit builds on that, and on nothing else.
  expect([compare(1, []), complete(1, joined([]), [])]).toEqual([null, null]);
  expect(complete(2, joined([day(FIRST, row('new'))]), [SECOND])).toBeNull();
  expect(compare(2, [])?.there.gallery).toMatchObject([{ name: 'Kite' }]);
  expect(JSON.parse(complete(2, joined([]), [SECOND, THIRD])?.text ?? '').history).toEqual([theirs]);
});
