import { mkdirSync, readdirSync, readFileSync, rmdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { temporaryFolder } from '../../../test/support/storage';
import { finite, record } from '../../shared/read';
import { plainFile } from './plainFile';

test('a plain file answers its default when it is missing or damaged, and keeps what cannot be read now', () => {
  const { dataFolder, remove } = temporaryFolder();
  try {
    const path = join(dataFolder, 'not yet there', 'cap.json');
    const file = plainFile(path, (stored) => ({ cap: finite(record(stored).cap, 180) }));
    expect(file.read()).toEqual({ cap: 180 });
    expect(file.write({ cap: 90 })).toBe(true);
    expect(readFileSync(path, 'utf8')).toBe('{"cap":90}');
    expect(file.read()).toEqual({ cap: 90 });
    writeFileSync(path, '{"cap":');
    expect(file.read()).toEqual({ cap: 180 });
    expect(file.write({ cap: 60 })).toBe(true);

    const other = plainFile(join(dataFolder, 'other.json'), () => 'default');
    mkdirSync(join(dataFolder, 'other.json'));
    expect(other.read()).toBe('default');
    expect(other.write('new')).toBe(false);
    expect(readdirSync(dataFolder)).not.toContain('other.json.tmp');
    rmdirSync(join(dataFolder, 'other.json'));
    expect(other.read()).toBe('default');
    expect(other.write('new')).toBe(true);
  } finally {
    remove();
  }
});
