import type { OpenDocument } from '../../src/main/storage/document';

/** Documents without their files, for tests of thousands of changes. */
export const openInMemory: OpenDocument = ({ empty }) => {
  let value = empty();
  return {
    read: () => value,
    readNow: () => value,
    write(next) {
      value = next;
      return true;
    },
    change(edit) {
      value = edit(value, true);
    },
    remove() {},
    drop() {},
    isFound: () => true,
    onFound: () => () => {},
  };
};
