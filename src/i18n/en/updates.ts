export const updates = {
  'update.title': 'App updates',
  'update.desc': 'Choose how Tovrin gets new versions.',
  // {v} is a number like "0.25.0".
  'update.version': 'Version {v}',
  // Three choices, each with a line that explains it.
  'update.auto': 'Automatic',
  'update.autoDesc': 'Download updates in the background and apply them next time you restart.',
  'update.notify': 'Notify me',
  'update.notifyDesc': 'Download updates, then ask before installing.',
  'update.off': 'Off',
  'update.offDesc': 'Never check for updates.',
  // A button, and what it says while it works.
  'update.check': 'Check now',
  'update.checking': 'Checking…',
  // What the updater is doing, in a line followed by one of update.lastChecked: "You’re up to date. · Checked 5
  // minutes ago".
  'update.available': 'A new version is available.',
  'update.downloading': 'Downloading… {percent}%',
  'update.downloaded': 'Version {version} is ready.',
  'update.restart': 'Restart to update',
  'update.upToDate': 'You’re up to date.',

  'update.lastChecked.now': 'Checked just now',
  'update.lastChecked.min#one': 'Checked {n} minute ago',
  'update.lastChecked.min#other': 'Checked {n} minutes ago',
  'update.lastChecked.hour#one': 'Checked {n} hour ago',
  'update.lastChecked.hour#other': 'Checked {n} hours ago',
  'update.lastChecked.day#one': 'Checked {n} day ago',
  'update.lastChecked.day#other': 'Checked {n} days ago',

  'update.failed': "Couldn't check for updates.",
  'update.notInstalled': "The update couldn't be installed.",
  // In place of that line.
  'update.devNote': 'Updates work only in the installed app.',

  // A banner above the panel, as narrow as the window. A percentage follows the dots: "… 42%".
  'updateBanner.downloading': 'New Tovrin version is downloading…',
  // "Unwrap": the new version is like a present.
  'updateBanner.ready': "Tovrin {version} just landed! Update to unwrap what's new.",
  'updateBanner.restart': 'Update now',
  'updateBanner.later': 'Later',
  // Not shown at present.
  'updateBanner.dismiss': 'Dismiss',

  // A banner. {date}: "8 September 2026". A sentence from the service may follow.
  'clientCompat.outdated.body': 'This version will stop working on {date}. Update now.',
  'clientCompat.outdated.soon': 'This version will stop working soon. Update now.',

  // Buttons.
  'clientCompat.updateNow': 'Update now',
  'clientCompat.website': 'Download from the website',
  'clientCompat.appStore': 'Open the App Store',
  'clientCompat.storeHint': 'Get the new version from the App Store.',
  'clientCompat.tryAgain': 'Try again',
  // Followed by clientCompat.blocked.failedHint in the dialog below, alone in the banner.
  'clientCompat.downloadFailed': "The update couldn't be downloaded.",

  // A dialog that cannot be closed.
  'clientCompat.blocked.title': 'An update is required',
  'clientCompat.blocked.body':
    'This version of Tovrin is no longer supported. Update to keep using it. Everything saved on this computer stays safe and comes with you.',
  // In the banner too, followed by a percentage: "… 42%".
  'clientCompat.blocked.downloading': 'Downloading the new version…',
  'clientCompat.blocked.ready': 'The new version is downloaded and ready.',
  'clientCompat.blocked.installing': 'Restarting into the new version…',
  'clientCompat.blocked.failedHint': 'Check your connection and try again, or download it from the website.',
} as const;
