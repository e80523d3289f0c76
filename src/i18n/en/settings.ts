export const settings = {
  // Each setting is a switch with a label, an explanation below it, and sometimes a note.
  'settings.alarmsDuringFocus': 'Task alarms during focus',
  // "DEFAULT" is stressed: each alarm can differ.
  'settings.alarmsDuringFocusHint':
    "The DEFAULT for new alarms: each task's alarm has its own toggle that overrides this. When off, an alarm that comes due during a focus session is held and shown in a summary once the session ends.",
  'settings.alarmsOsNote': 'Alarms arrive as notifications, so allow them for Tovrin in your computer’s settings.',
  'settings.crashReports': 'Send anonymous crash reports',
  'settings.crashReportsHint':
    'When something goes wrong, Tovrin sends the technical details of the error (what broke, where in the code, your app version and operating system) so it can be fixed.',
  // Goes on from the text above: what is never sent.
  'settings.crashReportsNever': 'Never your tasks, your notes or anything else you write.',

  'settings.update.store': 'Updates for this Mac come from the App Store.',

  'settings.discordPresence': 'Show my focus status on Discord',
  // The status on Discord is in English in every language.
  'settings.discordPresenceHint':
    "Shows a 'Focusing' status on your Discord profile while a timer runs. Never shows your task names. Needs the Discord app running.",
  'settings.title': 'Settings',

  // Names of tabs, one below the other in a narrow column that cuts off what is much longer than "Data & planning".
  // Other texts name them, with the same words.
  'settings.tab.general': 'General',
  'settings.tab.account': 'Account',
  'settings.tab.ai': 'AI',
  'settings.tab.minimalist': 'Minimalist',
  'settings.tab.plan': 'Data & planning',
  'settings.tab.wellbeing': 'Wellbeing',
  'settings.tab.social': 'Privacy',
  'settings.tab.stories': 'Stories',
  'settings.tab.devices': 'Devices',
  'settings.tab.advanced': 'Advanced',
  'settings.tab.streaming': 'Streaming',

  // The help of the tab Privacy. A row is a kind of information with a switch for each sort of people.
  'settings.social.footer':
    'Each row controls what friends + group members can see, never what we store. When sync is on, your stats stay on the server so your devices can share them; toggling a row off here just hides it from other people.',

  // Not shown at present, like the one below.
  'settings.petName': 'Pet name',
  'settings.petNameProfane': 'That name can’t be used. Try another one.',
  'settings.focusLength': 'Default focus length',
  'settings.breakLength': 'Default break length',
  'settings.language': 'Language',
  'settings.timezone': 'Timezone',
  // "Today" as the program counts it: when a day ends and the next begins.
  'settings.timezoneDesc': 'Used to compute "today" for the daily rollover and to schedule your recurring tasks.',

  // Examples of what can be typed: names of languages in these languages, and a code. Name your own among them.
  'settings.lang.searchPlaceholder': 'Search… (e.g. Deutsch, Nederlands, pt)',
  // {q} is what was typed.
  'settings.lang.noMatches': 'No languages match "{q}"',

  // The entry for the time zone that the computer has.
  'settings.tz.system': 'System default',
  'settings.tz.searchPlaceholder': 'Search… (e.g. Amsterdam, Europe, +02:00)',
  'settings.tz.noMatches': 'No timezones match "{q}"',

  // The tray: small icons beside the clock of the computer's taskbar.
  'settings.closeToTray': 'Close to tray',
  'settings.closeToTrayDesc': 'Keep Tovrin running in the tray when you close the window',
  'settings.startAtLogin': 'Open at startup',
  'settings.startAtLoginDesc': 'Open Tovrin when you log in to your computer',
  'settings.theme': 'Theme',
  'settings.themeDesc': 'Pick the colours you like to work in.',
  'settings.followSystem': 'Sync with system theme',
  'settings.followSystemHint': 'Match your system’s light or dark mode (Tovrin / Tovrin Light).',
  // Buttons.
  'settings.resetSize': 'Reset window size',
  'settings.restoreDefaults': 'Restore defaults',
  // Asked first, under the title "Restore defaults". "Restore" is the button.
  'settings.restoreDefaultsConfirm':
    "This will reset focus length, close-to-tray, and wellbeing nudges back to defaults. You can't undo this.",
  'settings.restoreDefaultsConfirmCta': 'Restore',
  // Nudges: small reminders to drink, stretch and the like, named in nudge.name.
  'settings.wellbeing': 'Wellbeing nudges',
  'settings.wellbeingHint': 'All off by default. Tovrin only nudges what you turn on.',
  'settings.quietHours': 'Quiet hours',
  'settings.quietDesc': 'Tovrin sends no nudges between these times.',
  // Not shown at present, like the one below.
  'settings.quietFrom': 'From',
  'settings.quietTo': 'to',
  // {from} and {to} are two fields with a time of day among these words.
  'settings.quietRange': 'From {from} to {to}',
  // Between − and +: "every 45m". Keep it short.
  'settings.everyShort': 'every {n}m',
  // Not shown at present.
  'settings.nudgesOn': '{n} on',
  // A small button, and its tooltip: all reminders come as often as at first.
  'settings.resetTimes': 'Reset times',
  'settings.resetTimesHint': 'Put every nudge interval back to its default',

  // Names of colour themes. Most are known by these names everywhere. "Tovrin / Tovrin Light" stand in
  // settings.followSystemHint too.
  'theme.indigo': 'Indigo',
  'theme.dracula': 'Dracula',
  'theme.nord': 'Nord',
  'theme.catppuccin': 'Catppuccin',
  'theme.gruvbox': 'Gruvbox',
  'theme.tovrin': 'Tovrin',
  'theme.tovrin-light': 'Tovrin Light',
  'theme.solarized': 'Solarized Light',
  'theme.github': 'GitHub Light',
  'theme.latte': 'Latte',

  'about.title': 'About Tovrin',
  'about.version': 'Version {v}',
  'about.tagline': 'A focus buddy that grows with you. Calm, private, and yours.',
  // Three links.
  'about.website': 'Website',
  'about.privacy': 'Privacy',
  'about.terms': 'Terms',
  // Read aloud only: names a row of links, each with the text below. {name} is a network like "Instagram".
  'about.socials': 'Follow Tovrin',
  'about.socialOn': 'Tovrin on {name}',
  'about.creditsTitle': 'Credits & licenses',
  // Names of the font and of the licence stay as they are.
  'about.iconsCredit':
    'The flags come from the font Twemoji Country Flags, made by its contributors and licensed under CC BY 4.0.',
  'about.builtWith': 'Tovrin is local-first and private: your data stays on your device unless you choose to sync.',
  'about.copyright': '© Tovrin',

  // A form with a field and pictures.
  'bug.title': 'Share feedback',
  'bug.intro': 'Found a bug, missing something, or have an idea? Tell us about it.',
  'bug.thanks': 'Thanks, your feedback was sent. We read every one.',
  'bug.f.messageHint': 'What happened, or what would you like to see?',
  // Also the tooltip of the button that adds pictures.
  'bug.f.attachmentsHint': 'Attach or paste up to 10 screenshots (PNG, JPG, WEBP, GIF), 5 MB each.',
  'bug.f.submit': 'Send',
  // A button, under the thanks.
  'bug.f.another': 'Submit another',
  'bug.f.remove': 'Remove',
  'bug.f.sending': 'Sending…',
  'bug.f.error': "Couldn't send. Check your connection and try again.",
} as const;
