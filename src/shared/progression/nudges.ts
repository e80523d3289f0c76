export const NUDGE_KINDS = ['water', 'posture', 'eyeRest', 'breathing', 'standUp'] as const;
export type NudgeKind = (typeof NUDGE_KINDS)[number];

export const NUDGE_RESPONSES = ['done', 'no', 'ignored'] as const;
export type NudgeResponse = (typeof NUDGE_RESPONSES)[number];
