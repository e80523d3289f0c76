import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { AiResult, FallbackReason } from '../../../../shared/ai/request';
import { TAG_COLORS } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import { fakeCore } from '../../testing/fakeCore';
import { aTask, aTemplate } from '../../testing/fixtures';
import { ToastHost } from '../kit/ToastHost';
import { EntityTemplates } from '../templates/TemplatesView';
import { TaskBody } from '../today/TaskBody';
import { type AskAi, breakDownTask, resolveAiTagNames, tallyAiTags } from './breakDown';

const REQUEST = { title: 'Essay', existing: ['Read '], tagNames: [], allTagNames: [], locale: 'en' };
const answerWith = (answer: Partial<AiResult>): AiResult => ({ usedFallback: false, ...answer });
const failing = () => Promise.reject(new Error('not now'));

test.each<[what: string, Partial<AiResult> | undefined, kind: string, steps: string[], more?: object]>([
  [
    'new steps, each once',
    { chunks: [{ title: 'read' }, { title: 'Plan' }, { title: ' plan' }, { title: ' ' }] },
    'added',
    ['Plan'],
  ],
  ['nothing that is new', { chunks: [{ title: ' READ ' }] }, 'nothing', [], { reason: '' }],
  ['why there is nothing', { atomic: ' Just do it. ' }, 'nothing', [], { reason: 'Just do it.' }],
  [
    'fixed steps, which are not used',
    { usedFallback: true, reason: 'quota', chunks: [{ title: 'Plan' }] },
    'refused',
    [],
  ],
  [
    'a reason of another version',
    { usedFallback: true, reason: 'x' as FallbackReason },
    'refused',
    [],
    { messageKey: 'tasks.ai.unavailable' },
  ],
  ['no answer', undefined, 'failed', []],
])('the AI answers with %s', async (_, answer, kind, steps, more = {}) => {
  const got: string[] = [];
  const ask: AskAi = answer ? async () => answerWith(answer) : failing;
  const outcome = await breakDownTask({ ...REQUEST, apply: ({ title }) => got.push(title) }, ask);
  expect(outcome).toMatchObject({ kind, ...more });
  expect(got).toEqual(steps);
});

test('tags are found by their names, and new ones get colours that no other has', () => {
  fakeCore();
  const tags = TAG_COLORS.slice(2).map((color) => ({ id: color, name: color, color }));
  useTovrin.setState({ tags: [...tags, { id: 'deep', name: 'Deep work', color: '#123456' }] });
  const [found, one, same, other, third] = resolveAiTagNames([' deep WORK', 'one', '', 'One', 'other', 'third']);
  expect([found, same]).toEqual(['deep', one]);
  const colorOf = (id?: string) => useTovrin.getState().tags.find((tag) => tag.id === id)?.color;
  expect([colorOf(one), colorOf(other)]).toEqual(TAG_COLORS.slice(0, 2));
  expect(TAG_COLORS).not.toContain(colorOf(third));
  expect(tallyAiTags(['a', 'B ', 'b', '', 'c'], new Set(['a', 'b']))).toEqual({ reused: 2, created: 1 });
  // One more than the library holds would be lost.
  useTovrin.setState({ tags: Array.from({ length: 200 }, (_, at) => ({ id: `${at}`, name: `${at}`, color: '#fff' })) });
  expect(resolveAiTagNames(['7', 'new'])).toEqual(['7']);
});

test('suggested steps join those that are there by then', async () => {
  let answer = (_: AiResult) => {};
  const ask = vi.fn(() => new Promise<AiResult>((resolve) => (answer = resolve)));
  const core = fakeCore({ ai: { complete: ask } });
  const { updateTemplate } = useTovrin.getState();
  useTovrin.setState({
    templates: [aTemplate('Essay', { tags: ['deep'] })],
    tags: [{ id: 'deep', name: 'deep work', color: '#2dd4bf' }],
  });
  await render(
    <>
      <EntityTemplates tagId="deep" />
      <ToastHost />
    </>,
  );
  await page.getByRole('button', { name: 'Essay', exact: true }).click();
  const suggest = page.getByRole('button', { name: 'Suggest steps with AI' });
  await suggest.click();
  await expect.element(page.getByRole('button', { name: 'Thinking…' })).toHaveAttribute('aria-busy', 'true');
  const payload = { title: 'Essay', existing: [], tags: ['deep work'], allTags: ['deep work'] };
  expect(core.sent('ai.complete')).toMatchObject([[{ payload }]]);
  updateTemplate('Essay', { title: 'Long essay' });
  answer({
    chunks: [
      { title: 'Plan', minutes: 5 },
      { title: 'Write', tags: ['Deep work', 'writing'] },
    ],
    usedFallback: false,
  });
  await expect.element(page.getByText('Added 2 steps · 1 tag reused, 1 new tag created')).toBeVisible();
  const { templates, tags } = useTovrin.getState();
  // The first keeps the task on the page of its tag.
  expect(templates).toMatchObject([
    { title: 'Long essay', chunks: [{ title: 'Plan', minutes: 5, tags: ['deep'] }, { tags: ['deep', tags[1]?.id] }] },
  ]);
  await expect.element(suggest).toBeVisible();

  // Steps that come for a user who has left make nothing for the one who is here now.
  await suggest.click();
  beginScopeChange()();
  answer({ chunks: [{ title: 'Read', tags: ['theirs'] }], usedFallback: false });
  await expect.element(suggest).toBeVisible();
  expect(useTovrin.getState().tags).toEqual(tags);
  expect(useTovrin.getState().templates).toEqual(templates);
});

function FirstTask() {
  const [task] = useTovrin((state) => state.tasks);
  return task && <TaskBody task={task} mode="today" first={false} locked={false} />;
}

test('a task that was ticked off meanwhile stays so; one that was done when steps were asked for gets them', async () => {
  let answer = (_: AiResult) => {};
  const ask = vi.fn(() => new Promise<AiResult>((resolve) => (answer = resolve)));
  fakeCore({ ai: { complete: ask } });
  useTovrin.setState({ tasks: [aTask('Essay')], tags: [] });
  await render(<FirstTask />);
  const suggest = page.getByRole('button', { name: 'Suggest steps with AI' });
  const state = useTovrin.getState;
  const receive = async (times: number) => {
    await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(times));
    answer({ chunks: [{ title: 'Plan', tags: ['writing'] }], usedFallback: false });
    await expect.element(suggest).toBeVisible();
  };
  await suggest.click();
  state().toggleTask('Essay');
  await receive(1);
  expect(state()).toMatchObject({ tasks: [{ done: true, chunks: [] }], tags: [] });
  await suggest.click();
  await receive(2);
  expect(state()).toMatchObject({ tasks: [{ done: false, chunks: [{ title: 'Plan' }] }], tags: [{ name: 'writing' }] });
});
