import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { NtExecutable, NtExecutableResource, Resource } from 'resedit';

/**
 * Lays out Electron's folder with files that hold nothing, where the real ones cannot be fetched: the packager goes through
 * all its steps, and what it packs can be looked at and run on a stand-in, but not opened. Answers the folder.
 */
export function writeEmptyElectron(folder, platform) {
  const write = (path, content = '') => {
    mkdirSync(dirname(join(folder, path)), { recursive: true });
    writeFileSync(join(folder, path), content);
  };
  if (platform === 'win32') {
    write('electron.exe', emptyProgram());
    write('locales/en-US.pak');
    return folder;
  }
  for (const [app, name] of [
    ['Electron.app', 'Electron'],
    ['Electron.app/Contents/Frameworks/Electron Helper.app', 'Electron Helper'],
  ]) {
    write(`${app}/Contents/MacOS/${name}`);
    write(
      `${app}/Contents/Info.plist`,
      `<plist version="1.0"><dict><key>CFBundleName</key><string>${name}</string></dict></plist>`,
    );
  }
  write('Electron.app/Contents/Resources/en.lproj/locale.pak');
  return folder;
}

/** The packager writes the program's own name and version over those that it finds. */
function emptyProgram() {
  const program = NtExecutable.createEmpty(false, false);
  const resources = NtExecutableResource.from(program);
  const version = Resource.VersionInfo.createEmpty();
  version.setStringValues({ lang: 1033, codepage: 1200 }, { ProductName: 'Electron' });
  version.outputToResourceEntries(resources.entries);
  resources.outputResource(program);
  return Buffer.from(program.generate());
}
