import { type Fields, map, mend, record } from './read';

/** The people who look at the user's profile: friends, members of their private groups, and of their public ones. */
export const PRIVACY_CONTEXTS = ['friends', 'privateGroups', 'publicGroups'] as const;
export type PrivacyContext = (typeof PRIVACY_CONTEXTS)[number];

type Seen = Readonly<Record<PrivacyContext, boolean>>;

const seenBy = (friends: boolean, privateGroups: boolean, publicGroups: boolean): Seen => ({
  friends,
  privateGroups,
  publicGroups,
});

/** The facts that each of them sees, until the user decides. */
export const PRIVACY_DEFAULTS = {
  onlineStatus: seenBy(true, true, false),
  petName: seenBy(true, true, true),
  petCustomization: seenBy(true, true, true),
  level: seenBy(true, true, false),
  streak: seenBy(true, true, false),
  growth: seenBy(true, true, false),
  achievements: seenBy(true, true, false),
  charts: seenBy(true, true, false),
  skiesSolo: seenBy(true, true, false),
  skiesDuo: seenBy(true, false, false),
  skiesGroup: seenBy(true, true, false),
  working: seenBy(true, false, false),
  /** Whether they may ask to be friends. */
  friendRequests: seenBy(true, true, false),
};
export type PrivacyAttr = keyof typeof PRIVACY_DEFAULTS;
export const PRIVACY_ATTRS = Object.keys(PRIVACY_DEFAULTS) as PrivacyAttr[];

export type PrivacyMatrix = Readonly<Record<PrivacyAttr, Seen>>;

const FIELDS = Object.fromEntries(
  Object.entries(PRIVACY_DEFAULTS).map(([attr, usual]) => [
    attr,
    (stored: unknown) => {
      const cell = (context: PrivacyContext) => (seen: unknown) => (typeof seen === 'boolean' ? seen : usual[context]);
      const cells = Object.fromEntries(PRIVACY_CONTEXTS.map((context) => [context, cell(context)]));
      return mend<Seen>(record(stored), cells as Fields<Seen>);
    },
  ]),
) as unknown as Fields<PrivacyMatrix>;

/** A choice that an older version has not stored has its default. */
export const readPrivacy = (stored: unknown): PrivacyMatrix => mend<PrivacyMatrix>(record(stored), FIELDS);

/** By whose it is. */
export const readPrivacyOf = (stored: unknown): Readonly<Record<string, PrivacyMatrix>> => map(stored, readPrivacy);

/** The task that somebody works on shows whether they are online: it is never seen without that. */
export const needsOnline = (matrix: PrivacyMatrix, attr: PrivacyAttr, context: PrivacyContext): boolean =>
  attr === 'working' && !matrix.onlineStatus[context];

export function togglePrivacy(matrix: PrivacyMatrix, attr: PrivacyAttr, context: PrivacyContext): PrivacyMatrix {
  const seen = !matrix[attr][context];
  const also: PrivacyAttr[] = [];
  if (attr === 'working' && seen) also.push('onlineStatus');
  if (attr === 'onlineStatus' && !seen) also.push('working');
  return show(matrix, [attr, ...also], context, seen);
}

export const seesAll = (matrix: PrivacyMatrix, context: PrivacyContext): boolean =>
  PRIVACY_ATTRS.every((attr) => matrix[attr][context]);

/** Shows everything; hides everything when all was shown. */
export const toggleAllPrivacy = (matrix: PrivacyMatrix, context: PrivacyContext): PrivacyMatrix =>
  show(matrix, PRIVACY_ATTRS, context, !seesAll(matrix, context));

const show = (matrix: PrivacyMatrix, attrs: readonly PrivacyAttr[], context: PrivacyContext, seen: boolean) => ({
  ...matrix,
  ...Object.fromEntries(attrs.map((attr) => [attr, { ...matrix[attr], [context]: seen }])),
});
