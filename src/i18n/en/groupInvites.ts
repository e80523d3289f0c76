export const groupInvites = {
  'groups.invitePending.guest': 'Someone invited you to a study group.',
  'groups.invitePending.guestHow': 'Create a free account and this invite will be waiting for you.',

  'groups.invite.search': 'Search friends…',
  'groups.invite.invited': 'Invited',
  'groups.invite.limit': 'In {n} groups already. That’s the limit.',

  'groups.add.title': 'Add a friend',
  'groups.add.codePlaceholder': 'Enter a friend’s code',
  'groups.add.send': 'Send request',

  'groups.joinLinkTitle': 'Join with a link or code',

  'groups.invite.title': 'Invite a friend',
  'groups.invite.none': "No friends to invite. Add friends, or they're all here already.",
  'groups.invite.pick': 'Pick a friend',
  'groups.invite.send': 'Invite',
  'groups.invite.sent': 'Invite sent',

  'groups.invites.title': 'Group invites',
  'groups.invites.from': '{who} invited you to {group}',
  'groups.invites.accept': 'Accept',
  'groups.invites.decline': 'Decline',

  'groups.invite.invitedYouTo': 'invited you to',
  'groups.invite.studyGroupWord': 'study group',
  'groups.invite.view': 'View',
  'groups.invite.notPublicAnymore':
    'This group has since gone private. It can’t be viewed, but you can still accept or decline.',

  'groups.preview.members': 'Members',
  'groups.preview.online': 'Online',
  'groups.preview.dailyGoal': 'Daily goal',
  'groups.preview.hint': 'Accept the invite to join and see the full group.',
} as const;
