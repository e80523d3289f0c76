import { list, record } from '../../../../shared/read';
import { createReading } from '../../store/reading';
import { readGroup } from './group';

/** The user's study groups: one list for all pages. */
export const groups = createReading(async () => list(record(await window.api.groups.list()).groups, readGroup));
