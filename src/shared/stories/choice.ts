import type { StoryDoc } from './document';
import { forThisPlatform, headOf, type StoriesSeen } from './seen';

/** Which story is offered after an update. */

const versionParts = (version = ''): number[] => version.split('.').map((part) => Number.parseInt(part, 10) || 0);

function compareVersions(one?: string, other?: string): -1 | 0 | 1 {
  const [a, b] = [versionParts(one), versionParts(other)];
  for (let part = 0; part < 3; part++) {
    const difference = (a[part] ?? 0) - (b[part] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
}

/** Both belong to one release and its patches. */
function sameLine(one?: string, other?: string): boolean {
  const [a, b] = [versionParts(one), versionParts(other)];
  return a[0] === b[0] && a[1] === b[1];
}

interface Start {
  lastRunVersion: string | undefined;
  currentVersion: string;
  seen: StoriesSeen;
  stories: readonly StoryDoc[];
}

/** The newest that tells of what the user has got since the last start; nothing for who is new here or has gone back. */
export function decideWhatsNew({ lastRunVersion, currentVersion, seen, stories }: Start): StoryDoc | undefined {
  if (!lastRunVersion || lastRunVersion === currentVersion) return undefined;
  return stories
    .filter(
      (story) =>
        story.kind === 'whatsNew' &&
        forThisPlatform(headOf(story)) &&
        !Object.hasOwn(seen, story.id) &&
        sameLine(story.version, currentVersion) &&
        compareVersions(story.version, currentVersion) <= 0 &&
        compareVersions(story.version, lastRunVersion) > 0,
    )
    .toSorted((one, other) => compareVersions(other.version, one.version))[0];
}
