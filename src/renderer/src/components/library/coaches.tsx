/*
 * Sets up a guided tour for each library page, whose steps find their elements by the data
 * attributes that LibraryView and EntryRow set.
 */
import { PageCoach } from '../kit/PageCoach';

const TAGS = [{ selector: '[data-tagtour="title"]', title: 'tagsCoach.s1.title', body: 'tagsCoach.s1.body' }] as const;

export const TagsCoach = () => <PageCoach flag="tagsTourSeen" steps={TAGS} />;

/**
 * EntryRow sets the last two attributes on the default project's row alone.
 */
const PROJECTS = [
  { selector: '[data-projtour="title"]', title: 'projectsCoach.s1.title', body: 'projectsCoach.s1.body' },
  { selector: '[data-projtour="default"]', title: 'projectsCoach.s2.title', body: 'projectsCoach.s2.body' },
  { selector: '[data-projtour="numbers"]', title: 'projectsCoach.s3.title', body: 'projectsCoach.s3.body' },
] as const;

export const ProjectsCoach = () => <PageCoach flag="projectsTourSeen" steps={PROJECTS} />;
