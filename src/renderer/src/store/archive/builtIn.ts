import type { StoryDoc, StoryElement, StorySlide } from '../../../../shared/stories/document';
import { buildWhatsNew } from '../../../../shared/stories/whatsNew';
import mug from '../../assets/stories/mug.png?no-inline';
import lantern from '../../assets/tokens/lantern.svg?no-inline';

/** Pictures of a release have to be PNG, JPEG or WebP: its story is kept when the next one takes its place. */
const RELEASE = buildWhatsNew('0.25.0', [
  {
    slug: 'account',
    role: 'lead',
    art: { kind: 'figure', figure: 'signUp', w: 0.84 },
    caption: false,
    cta: { page: 'settings', tab: 'account', section: 'signup', when: 'signedOut' },
  },
  {
    slug: 'streaming',
    role: 'feature',
    art: { kind: 'figure', figure: 'stream', w: 0.84 },
    caption: false,
    cta: { page: 'settings', tab: 'streaming' },
  },
  {
    slug: 'reminders',
    role: 'feature',
    art: { kind: 'token', src: mug, w: 0.2 },
    cta: { page: 'settings', tab: 'wellbeing' },
  },
  { slug: 'closer', role: 'closer', art: { kind: 'pet', mood: 'celebrating', expression: 'delighted' } },
]);

type Text = 'title' | 'body' | 'caption';
const say = (variant: Text, key: string, y: number, anim?: StoryElement['anim']): StoryElement => ({
  type: 'text',
  variant,
  copy: { k: `stories.demo.${key}` },
  at: { x: 0.5, y },
  anim,
});
const slide = (id: string, more: Omit<StorySlide, 'id'>): StorySlide => ({ id, ...more });

/** All that a story can do, for people who make them. */
export const DEMO: StoryDoc = {
  schema: 1,
  source: 'local',
  id: 'demo-stories',
  kind: 'custom',
  title: { k: 'stories.demo.title' },
  slides: [
    slide('welcome', {
      elements: [
        say('title', 's1.title', 0.4, { preset: 'resize', params: { from: 0.98, to: 1.03, duration: 5 } }),
        say('body', 's1.body', 0.56),
      ],
    }),
    slide('lantern', {
      ms: 8000,
      elements: [
        {
          type: 'image',
          src: lantern,
          at: { x: 0.5, y: 0.34 },
          w: 0.3,
          anim: { preset: 'linear-loop', params: { bx: 0.5, by: 0.31, duration: 6 } },
        },
        say('title', 's2.title', 0.63),
        say('body', 's2.body', 0.76),
      ],
    }),
    slide('controls', {
      elements: [
        say('title', 's3.title', 0.36),
        say('body', 's3.body', 0.52),
        say('caption', 's3.hint', 0.72, { preset: 'twinkle', params: { period: 4, minOpacity: 0.4 } }),
      ],
    }),
    slide('night', {
      ms: 9000,
      background: { kind: 'scene', backgroundId: 36 },
      elements: [
        say('title', 'night.title', 0.14),
        say('body', 'night.body', 0.29),
        { type: 'pet', at: { x: 0.5, y: 0.97, anchor: 'bottom' }, mood: 'resting', gaze: 'up', size: 176 },
      ],
    }),
    slide('spark', {
      ms: 9000,
      background: { kind: 'pattern', motions: ['twinkle-stars'] },
      elements: [
        say('title', 'spark.title', 0.14),
        say('body', 'spark.body', 0.29),
        {
          type: 'pet',
          at: { x: 0.5, y: 0.95, anchor: 'bottom' },
          mood: 'celebrating',
          expression: 'delighted',
          size: 160,
        },
      ],
    }),
    slide('done', {
      elements: [
        say('title', 's4.title', 0.36),
        say('body', 's4.body', 0.52),
        { type: 'button', copy: { k: 'stories.demo.s4.cta' }, at: { x: 0.5, y: 0.74 }, action: { kind: 'close' } },
      ],
    }),
  ],
};

/** The stories that come with the program. */
export const STORIES: readonly StoryDoc[] = window.__tovrinQa ? [RELEASE, DEMO] : [RELEASE];
