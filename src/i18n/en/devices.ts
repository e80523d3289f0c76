export const devices = {
  // The title of a list in the settings.
  'devices.title': 'Signed-in devices',
  // A small badge beside the device's name.
  'devices.thisDevice': 'This device',
  // {when} is a date with a time: "8 Sept 2026, 14:30".
  'devices.lastUsed': 'Last used {when}',

  // Before devices.lastUsed: "Windows · Last used …". Only the last one needs a translation.
  'devices.platform.win': 'Windows',
  'devices.platform.mac': 'macOS',
  'devices.platform.ios': 'iOS',
  'devices.platform.android': 'Android',
  'devices.platform.web': 'Web browser',

  // In place of a name, in the list and as {name} below.
  'devices.unnamed': 'Unnamed device',
  // Buttons: the device is signed out, not the user.
  'devices.signOut': 'Sign out',
  'devices.signingOut': 'Signing out…',

  // {name} is what the device is called: "Anna's laptop".
  'devices.confirm.title': 'Sign out {name}?',
  'devices.confirm.body': 'It will be signed out of Tovrin right away and will need to sign in again.',
  'devices.confirm.cta': 'Sign out device',

  'devices.dontRecognise': "Don't recognise a device? Sign it out, then change your password.",
  'devices.empty': 'No devices to show.',
  'devices.retry': 'Try again',
  'devices.signedOut': 'Sign in to see where your account is signed in.',
  // A button. "Account" is the tab settings.tab.account.
  'devices.goToAccount': 'Go to Account',

  'devices.error.load': "Couldn't load your devices. Check your connection and try again.",
  'devices.error.unavailable': "Devices aren't available on the server yet. Try again a little later.",
  'devices.error.signOut': "Couldn't sign that device out. Try again.",

  // Not shown at present, down to sync.deleteNote, but for sync.includes: a tooltip beside account.sync.label.
  'sync.title': 'Cloud sync',
  'sync.on': 'Sync is on',
  'sync.includes':
    'Syncs your growth, look, settings, tasks and recurring tasks across your devices. Never your AI keys.',
  'sync.enable': 'Turn on sync',
  'sync.syncNow': 'Sync now',
  'sync.syncing': 'Syncing…',
  'sync.done': 'Everything is in sync.',
  'sync.failed': 'Couldn’t sync just now. We’ll try again.',
  'sync.unsync': 'Turn off sync',
  'sync.unsyncConfirm':
    'Turn off sync on this device? Everything stays here, but changes no longer reach your other devices.',
  'sync.confirmOff': 'Turn off',
  'sync.cancel': 'Cancel',
  'sync.offMsg': 'Sync is off. Your data stays on this device.',
  'sync.deleteNote': 'You can delete the copy on our server from your account page on the website.',

  // A dialog with two buttons to choose from.
  'sync.purged.title': 'Your cloud data was deleted',
  'sync.purged.body':
    "You (or one of your devices) deleted your synced Tovrin data from our servers. Choose what to do with this device's copy.",
  'sync.purged.uploadFresh': 'Keep this device & upload as new',
  'sync.purged.wipe': 'Wipe this device too',
  'sync.purged.note':
    "Wiping clears this device's tasks, projects, tags and history. Your level, skies and settings stay.",
} as const;
