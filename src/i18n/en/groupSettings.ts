export const groupSettings = {
  // Not shown at present.
  'groups.codePlaceholder': 'Group code',
  // A tooltip, and the dialog that it opens.
  'groups.notifications.button': 'Notifications',
  'groups.notifications.title': 'Notifications',

  // A choice: who owns the group after the user has left.
  'groups.delegate': 'Hand ownership to (when you leave)',
  'groups.delegateAuto': 'Auto (earliest member after you)',
  'groups.icon': 'Icon',
  'groups.iconColor': 'Icon colour',

  // Tooltips of 24 colours; no two may have the same name. "Sky" is a light blue.
  'groups.color.red': 'Red',
  'groups.color.crimson': 'Crimson',
  'groups.color.coral': 'Coral',
  'groups.color.orange': 'Orange',
  'groups.color.amber': 'Amber',
  'groups.color.gold': 'Gold',
  'groups.color.yellow': 'Yellow',
  'groups.color.lime': 'Lime',
  'groups.color.green': 'Green',
  'groups.color.mint': 'Mint',
  'groups.color.emerald': 'Emerald',
  'groups.color.teal': 'Teal',
  'groups.color.aqua': 'Aqua',
  'groups.color.cyan': 'Cyan',
  'groups.color.sky': 'Sky',
  'groups.color.blue': 'Blue',
  'groups.color.indigo': 'Indigo',
  'groups.color.violet': 'Violet',
  'groups.color.purple': 'Purple',
  'groups.color.lavender': 'Lavender',
  'groups.color.fuchsia': 'Fuchsia',
  'groups.color.pink': 'Pink',
  'groups.color.rose': 'Rose',
  'groups.color.slate': 'Slate',

  'groups.profile': 'Group description',
  'groups.profilePlaceholder': "What's this group about? (visible to members)",
  // Not shown at present, as the next two.
  'groups.saveSettings': 'Save settings',
  'groups.code': 'Group code',
  'groups.codeHint': 'Share this code with the people you want in the group.',
  'groups.copy': 'Copy',
  // On the button, for a moment.
  'groups.copied': 'Copied!',
  // The label of the field for the group's name.
  'groups.rename': 'Rename',
  'groups.save': 'Save',
  'groups.saveClose': 'Save & close',
  'groups.cancel': 'Cancel',

  // Tabs of a group's settings, side by side in a narrow row: one short word each. "Danger": leave, hand over, delete.
  'groups.stab.cosmetics': 'Cosmetics',
  'groups.stab.goals': 'Goals',
  'groups.stab.general': 'General',
  'groups.stab.danger': 'Danger',

  'groups.allowInvites': 'Members can invite & share code',
  'groups.allowInvitesHint': 'Let non-owner members add their friends and see/share the join code.',
  'groups.allowSessions': 'Members can create focus sessions',
  'groups.allowSessionsHint': 'Let members start their own timed focus sessions (15–90 min, one active each).',
  // Not shown at present.
  'groups.newCode': 'New code',
  'groups.inviteLink': 'Invite link',
  'groups.copyLink': 'Copy link',
  'groups.linkOrCodePlaceholder': 'Paste an invite link or enter a code',
  'groups.linkHint':
    'Anyone with the link sees a preview of the group and can join. Regenerating makes the old link and code stop working.',
  // A button: makes a new link. It asks first.
  'groups.regenerateLink': 'Regenerate',
  'groups.regenerateTitle': 'Regenerate the invite link?',
  'groups.regenerateBody':
    'A new code and link are created. The old link and the old code stop working right away, so anyone still holding them will need the new one.',
  // A heading; then its choices.
  'groups.linkExpiry': 'Link expires',

  'groups.linkExpiry.never': 'Never',
  'groups.linkExpiry.day1': 'After 1 day',
  'groups.linkExpiry.days7': 'After 7 days',
  'groups.linkExpiry.days30': 'After 30 days',
  'groups.linkExpiry.days90': 'After 90 days',

  // Follows groups.linkJoinsUsed. {date} is short and in numbers.
  'groups.linkExpiresOn': 'This link expires {date}.',
  // How many people can join.
  'groups.linkMaxJoins': 'Max joins with this link',
  'groups.linkMaxJoins.unlimited': 'Unlimited',

  // {value} = "7d", "50", or the words for "never" and "unlimited".
  'groups.linkUseDefault': 'Use the default ({value})',
  'groups.linkZeroMeans':
    'Leave a field on the default to follow it as it changes. Zero means never expires and no join limit.',
  'groups.linkJoinsUsed#one': '{n} joined with this link so far.',
  'groups.linkJoinsUsed#other': '{n} joined with this link so far.',
  'groups.linkExpired': 'This link has expired. Regenerate it to invite people again.',
  'groups.linkExhausted': 'This link has reached its join limit. Regenerate it, or raise the limit.',
  'groups.region': 'Region',
  'groups.regionHint': 'Helps people find your public group by location. Global by default.',

  'groups.region.global': 'Global',
  // {name} is one of the continents below: all countries there.
  'groups.region.all': '{name} (all)',
  'groups.region.continent.africa': 'Africa',
  'groups.region.continent.asia': 'Asia',
  'groups.region.continent.europe': 'Europe',
  'groups.region.continent.north_america': 'North America',
  'groups.region.continent.south_america': 'South America',
  'groups.region.continent.oceania': 'Oceania',

  // {group} is a name in bold; "(Private)" or "(Public)" follows it in the first text.
  'groups.linkInvite.invitedTo': 'You were invited to the study group {group}',
  'groups.linkInvite.alreadyMember': 'You’re already in the study group {group}',
  // A button: opens the group.
  'groups.linkInvite.open': 'Open',
  'groups.linkInvite.full': '{group} is full right now.',
  'groups.linkInvite.invalid': 'That invite link is no longer valid.',
  'groups.linkInvite.limit': 'You’re already in as many study groups as you can join.',

  // A heading, then two switches through which the user speaks. "One" is an expedition.
  'groups.notif.coop': 'Discovery expeditions',
  'groups.notif.coopApp': 'Tell me in the app when one opens or finishes.',
  'groups.notif.coopEmail': 'Email me when one opens or finishes.',
} as const;
