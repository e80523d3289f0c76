import type { Emotion, PetMood } from '../pet/look';
import { problemsWithAudience, problemsWithDestination, STORY_WHEN } from './destinations';
import type {
  ElementOf,
  StoryAnim,
  StoryBackground,
  StoryDestination,
  StoryDoc,
  StoryElement,
  StoryFigure,
  StorySlide,
} from './document';

/**
 * Every release tells what is new in one story. It is written as a few screens; where their parts stand, how long they
 * stay and what lies behind them follows from the role of each.
 */
export interface WhatsNewScreen {
  /** Its texts are `stories.v<version>.<slug>.…`. */
  slug: string;
  role: 'lead' | 'feature' | 'more' | 'quiet' | 'closer';
  art?: ScreenArt;
  /** Whether there is a hint. Most screens have one unless this says no; those that are full only if it says yes. */
  caption?: boolean;
  /** No for a closer whose figure says enough. */
  body?: boolean;
  /** No for a closer without the pet. */
  pet?: boolean;
  cta?: ScreenCta;
  /** Beside `cta`. */
  cta2?: ScreenCta;
  background?: StoryBackground;
  ms?: number;
}

export type ScreenArt =
  | { kind: 'figure'; figure: StoryFigure; w?: number }
  | { kind: 'shot'; src: string; w?: number }
  | { kind: 'token'; src: string; w?: number; motion?: 'rise' | 'rock'; place?: 'above' | 'below' }
  | { kind: 'pet'; mood?: PetMood; expression?: Emotion; size?: number | 'fill' };

export interface ScreenCta extends StoryDestination {
  when?: string;
}

const MS = { lead: 9000, feature: 8000, more: 8000, quiet: 7000, closer: 10_000 };
const W = { title: 0.74, body: 0.7, caption: 0.6 };
const BACKGROUNDS: Partial<Record<WhatsNewScreen['role'], StoryBackground>> = {
  lead: { kind: 'gradient', from: '#1a1a38', to: '#3b2b66' },
  more: { kind: 'gradient', from: '#101728', to: '#26304f' },
  quiet: { kind: 'solid', color: '#0f1120' },
  closer: { kind: 'gradient', from: '#2a3154', to: '#151a2e' },
};
/** Features take them in turn. */
const FEATURE_PATTERNS = ['drifting-clouds', 'city-lights-twinkle', 'twinkle-stars'];
/** How far a thing that rises does so. */
const RISE_DELTA = 0.025;
const BUTTON_Y = 0.86;

const keyPrefix = (version: string): string => `stories.v${version.replaceAll('.', '')}`;

type Part = 'title' | 'body' | 'hint';

function textEl(prefix: string, slug: string, part: Part, y: number): ElementOf<'text'> {
  const variant = part === 'hint' ? 'caption' : part;
  return { type: 'text', variant, copy: { k: `${prefix}.${slug}.${part}` }, at: { x: 0.5, y }, w: W[variant] };
}

function ctaEl(prefix: string, slug: string, cta: ScreenCta, part = 'cta', x = 0.5): ElementOf<'button'> {
  const { page, tab, section, when } = cta;
  return {
    type: 'button',
    variant: 'secondary',
    copy: { k: `${prefix}.${slug}.${part}` },
    at: { x, y: BUTTON_Y },
    action: { kind: 'openPage', page, ...(tab && { tab }), ...(section && { section }) },
    ...(when && { when }),
  };
}

const tokenAnim = (y: number, motion?: string): { anim: StoryAnim } | undefined => {
  if (motion === 'rock')
    return { anim: { preset: 'self-rotate', params: { mode: 'range', from: -3, to: 3, duration: 9 } } };
  if (motion !== 'rise') return undefined;
  const by = Math.round((y - RISE_DELTA) * 1000) / 1000;
  return { anim: { preset: 'linear-loop', params: { bx: 0.5, by, duration: 7 } } };
};

const tokenEl = (src: string, y: number, w: number, motion: string, standsOnIt = false): ElementOf<'image'> => ({
  type: 'image',
  src,
  at: { x: 0.5, y, ...(standsOnIt && { anchor: 'bottom' }) },
  w,
  ...tokenAnim(y, motion),
});

const figureEl = (kind: StoryFigure, y: number, w: number): ElementOf<'figure'> => ({
  type: 'figure',
  kind,
  at: { x: 0.5, y, anchor: 'top' },
  w,
});

const shotEl = (src: string, y: number, w: number): ElementOf<'image'> => ({
  type: 'image',
  src,
  frame: 'shot',
  at: { x: 0.5, y },
  w,
});

function petEl(y: number, art: ScreenArt | undefined, otherwise: number): ElementOf<'pet'> {
  const { mood = 'idle', expression, size = otherwise } = art?.kind === 'pet' ? art : {};
  return { type: 'pet', mood, ...(expression && { expression }), size, at: { x: 0.5, y, anchor: 'bottom' } };
}

/** The elements of a screen, the lowest first. */
function screenElements(prefix: string, screen: WhatsNewScreen): StoryElement[] {
  const { slug, role, art, cta, cta2 } = screen;
  const say = (part: Part, y: number) => textEl(prefix, slug, part, y);
  const texts = (title: number, body: number) => [say('title', title), say('body', body)];
  const hint = (y: number) => (screen.caption === false ? [] : [say('hint', y)]);
  const hintIfAsked = (y: number) => (screen.caption ? [say('hint', y)] : []);
  /** Where something stands without a button, and with one. */
  const at = (alone: number, withButton: number) => (cta ? withButton : alone);
  const buttons = !cta
    ? []
    : cta2
      ? [ctaEl(prefix, slug, cta, 'cta', 0.28), ctaEl(prefix, slug, cta2, 'cta2', 0.72)]
      : [ctaEl(prefix, slug, cta)];

  if (role === 'closer') {
    const done = (y: number): StoryElement => ({
      type: 'button',
      copy: { k: `${prefix}.${slug}.cta` },
      at: { x: 0.5, y },
      action: { kind: 'close' },
    });
    if (art?.kind === 'figure')
      return [
        say('title', 0.16),
        figureEl(art.figure, 0.28, art.w ?? 0.9),
        ...(screen.body === false ? [] : [say('body', 0.66)]),
        ...hint(0.78),
        done(0.86),
      ];
    return [
      ...texts(0.28, 0.4),
      ...(screen.pet === false ? [] : [petEl(0.72, art, 176)]),
      say('hint', 0.8),
      done(0.88),
    ];
  }
  if (role === 'quiet') return texts(0.4, 0.56);
  if (art?.kind === 'figure')
    return [figureEl(art.figure, 0.12, art.w ?? 0.78), ...texts(0.62, 0.74), ...hint(0.8), ...buttons];
  if (role === 'more') return [...texts(at(0.36, 0.34), at(0.52, 0.5)), ...hint(at(0.72, 0.68)), ...buttons];
  if (role === 'lead') {
    if (art?.kind === 'shot')
      return [shotEl(art.src, 0.3, art.w ?? 0.8), ...texts(0.58, 0.71), ...hintIfAsked(0.79), ...buttons];
    const token = art?.kind === 'token' ? [tokenEl(art.src, at(0.3, 0.26), art.w ?? 0.22, art.motion ?? 'rise')] : [];
    return [...token, ...texts(at(0.5, 0.44), at(0.63, 0.57)), ...hint(at(0.82, 0.72)), ...buttons];
  }
  if (art?.kind === 'shot')
    return [shotEl(art.src, 0.3, art.w ?? 0.86), ...texts(0.46, 0.59), ...hint(0.74), ...buttons];
  if (art?.kind === 'token' && art.place === 'below')
    return [
      ...texts(at(0.18, 0.16), at(0.32, 0.3)),
      ...hintIfAsked(at(0.46, 0.44)),
      tokenEl(art.src, at(0.6, 0.62), art.w ?? 0.2, art.motion ?? 'rise'),
      ...buttons,
    ];
  if (art?.kind === 'token')
    return [
      tokenEl(art.src, at(0.41, 0.37), art.w ?? 0.18, art.motion ?? 'rock', true),
      ...texts(at(0.5, 0.46), at(0.63, 0.59)),
      ...hint(at(0.81, 0.74)),
      ...buttons,
    ];
  if (art?.kind === 'pet') return [...texts(0.42, 0.56), petEl(0.78, art, 160), ...hint(0.76)];
  return [...texts(at(0.42, 0.38), at(0.56, 0.52)), ...hint(at(0.76, 0.7)), ...buttons];
}

/** The first rule for stories of a release that this one breaks. */
function brokenRule(screens: readonly WhatsNewScreen[]): string | undefined {
  const count = (role: string) => screens.filter((screen) => screen.role === role).length;
  const beforeLast = screens.length - 2;
  const withPet = screens.findIndex(({ role, art }) => art?.kind === 'pet' && role !== 'closer');
  const rules: readonly [isBroken: boolean, rule: string][] = [
    [
      screens.length < 4 || screens.length > 6,
      `${screens.length} screens. Under 4 under-sells a real release, over 6 taxes the reader.`,
    ],
    [new Set(screens.map(({ slug }) => slug)).size < screens.length, 'two screens share a slug'],
    [screens[0]?.role !== 'lead', 'the first screen must be the LEAD'],
    [screens.at(-1)?.role !== 'closer', 'the last screen must be the CLOSER'],
    [count('more') > 1, 'at most one MORE'],
    [count('quiet') > 1, 'at most one QUIET'],
    [count('closer') > 1, 'at most one CLOSER'],
    [count('lead') > 1, 'at most one LEAD'],
    [
      screens.some(({ role }, at) => role === 'quiet' && at !== beforeLast),
      'the QUIET screen only works immediately before the CLOSER, so the close arrives out of silence',
    ],
    [
      screens.some(({ background }) => background?.kind === 'theme'),
      'a `theme` slide loses `.scene-text`, so its caption goes unreadable on the light themes',
    ],
    [withPet >= 0 && withPet !== beforeLast, 'the pet belongs on the CLOSER, or on the screen just before it'],
    [
      screens.some(({ role, art }) => art?.kind === 'shot' && (role === 'quiet' || role === 'more')),
      'a screenshot needs the top of a screen; QUIET carries nothing and MORE is the reading screen',
    ],
    [
      screens.some(({ role, cta }) => cta && (role === 'quiet' || role === 'closer')),
      'a QUIET screen carries nothing, and the CLOSER already ends the story',
    ],
  ];
  return rules.find(([isBroken]) => isBroken)?.[1] ?? brokenButton(screens);
}

function brokenButton(screens: readonly WhatsNewScreen[]): string | undefined {
  for (const { slug, cta, cta2 } of screens) {
    for (const button of cta ? [cta, cta2 ?? cta] : []) {
      const { when } = button;
      const landing = problemsWithDestination(button);
      if (landing.length > 0) return `the "${slug}" button does not land exactly: ${landing.join('; ')}`;
      if (when !== undefined && !STORY_WHEN.includes(when))
        return `the "${slug}" button has when: '${when}', which is none of ${STORY_WHEN.join(', ')}`;
      const audience = problemsWithAudience(button, when);
      if (audience.length > 0)
        return `the "${slug}" button is shown to readers who do not have its place: ${audience.join('; ')}`;
    }
  }
  return undefined;
}

/** The story of a release. Fails when its screens break a rule. */
export function buildWhatsNew(version: string, screens: readonly WhatsNewScreen[]): StoryDoc {
  const broken = brokenRule(screens);
  if (broken) throw new Error(`what's-new ${version}: ${broken}`);
  const prefix = keyPrefix(version);
  let features = 0;
  const slides = screens.map((screen): StorySlide => {
    const { slug, role, ms = MS[role] } = screen;
    const pattern = FEATURE_PATTERNS[features % FEATURE_PATTERNS.length] ?? '';
    if (role === 'feature') features += 1;
    const background = screen.background ?? BACKGROUNDS[role] ?? { kind: 'pattern', motions: [pattern] };
    return { id: slug, ms, background, elements: screenElements(prefix, screen) };
  });
  return {
    schema: 1,
    source: 'local',
    id: `whats-new-${version}`,
    kind: 'whatsNew',
    version,
    platforms: ['desktop'],
    title: { k: `${prefix}.title` },
    slides,
  };
}
