import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { linkSync, mkdirSync, readFileSync, unlinkSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Secrets } from '../contract';

const CIPHER = 'aes-256-gcm';
const KEY_BYTES = 32;
const IV_BYTES = 12;
const TAG_BYTES = 16;

/** Encryption with a key that lies in a file which only this user can read. */
export function createSecrets(keyFile: () => string): Secrets {
  let known: { file: string; key: Buffer } | undefined;
  const key = (): Buffer => {
    const file = keyFile();
    if (known?.file !== file) known = { file, key: readKey(file) };
    return known.key;
  };
  return {
    available() {
      try {
        return Boolean(key());
      } catch {
        return false;
      }
    },
    encrypt(text) {
      const iv = randomBytes(IV_BYTES);
      const cipher = createCipheriv(CIPHER, key(), iv);
      const body = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
      return Buffer.concat([iv, cipher.getAuthTag(), body]);
    },
    decrypt(bytes) {
      const iv = bytes.subarray(0, IV_BYTES);
      const tag = bytes.subarray(IV_BYTES, IV_BYTES + TAG_BYTES);
      const cipher = createDecipheriv(CIPHER, key(), iv, { authTagLength: TAG_BYTES }).setAuthTag(tag);
      const body = cipher.update(bytes.subarray(IV_BYTES + TAG_BYTES));
      return Buffer.concat([body, cipher.final()]).toString('utf8');
    },
  };
}

/** Only a missing key is made anew: secrets under a key that cannot be read now would be lost. */
function readKey(file: string): Buffer {
  try {
    return checked(readFileSync(file));
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
  }
  mkdirSync(dirname(file), { recursive: true });
  const draft = `${file}.${process.pid}`;
  writeFileSync(draft, randomBytes(KEY_BYTES), { mode: 0o600, flush: true });
  try {
    // Unlike a rename this never replaces the key that another start has just made.
    linkSync(draft, file);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
  } finally {
    unlinkSync(draft);
  }
  return checked(readFileSync(file));
}

function checked(key: Buffer): Buffer {
  if (key.length !== KEY_BYTES) throw new Error('The key file is damaged');
  return key;
}
