export const devices = {
  'devices.title': 'Signed-in devices',
  'devices.thisDevice': 'This device',
  'devices.lastUsed': 'Last used {when}',

  'devices.platform.win': 'Windows',
  'devices.platform.mac': 'macOS',
  'devices.platform.ios': 'iOS',
  'devices.platform.android': 'Android',
  'devices.platform.web': 'Web browser',

  'devices.unnamed': 'Unnamed device',
  'devices.signOut': 'Sign out',
  'devices.signingOut': 'Signing out…',

  'devices.confirm.title': 'Sign out {name}?',
  'devices.confirm.body': 'It will be signed out of Tovrin right away and will need to sign in again.',
  'devices.confirm.cta': 'Sign out device',

  'devices.dontRecognise': "Don't recognise a device? Sign it out, then change your password.",
  'devices.empty': 'No devices to show.',
  'devices.retry': 'Try again',
  'devices.signedOut': 'Sign in to see where your account is signed in.',
  'devices.goToAccount': 'Go to Account',

  'devices.error.load': "Couldn't load your devices. Check your connection and try again.",
  'devices.error.unavailable': "Devices aren't available on the server yet. Try again a little later.",
  'devices.error.signOut': "Couldn't sign that device out. Try again.",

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

  'sync.purged.title': 'Your cloud data was deleted',
  'sync.purged.body':
    "You (or one of your devices) deleted your synced Tovrin data from our servers. Choose what to do with this device's copy.",
  'sync.purged.uploadFresh': 'Keep this device & upload as new',
  'sync.purged.wipe': 'Wipe this device too',
  'sync.purged.note': "Wiping clears this device's tasks, projects, tags and history. Your level and settings stay.",
} as const;
