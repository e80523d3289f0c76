export const groupInvites = {
  // For somebody without an account, who has opened a link.
  'groups.invitePending.guest': 'Someone invited you to a study group.',
  'groups.invitePending.guestHow': 'Create a free account and this invite will be waiting for you.',

  // In an empty field. "Invited" is a state of the button groups.invite.send.
  'groups.invite.search': 'Search friends…',
  'groups.invite.invited': 'Invited',
  'groups.invite.limit': 'In {n} groups already. That’s the limit.',

  // Not shown at present, as the next two.
  'groups.add.title': 'Add a friend',
  'groups.add.codePlaceholder': 'Enter a friend’s code',
  'groups.add.send': 'Send request',

  'groups.joinLinkTitle': 'Join with a link or code',

  // Not shown at present.
  'groups.invite.title': 'Invite a friend',
  'groups.invite.none': "No friends to invite. Add friends, or they're all here already.",
  // Not shown at present.
  'groups.invite.pick': 'Pick a friend',
  'groups.invite.send': 'Invite',
  // Not shown at present.
  'groups.invite.sent': 'Invite sent',

  'groups.invites.title': 'Group invites',
  // Both are names in bold; "(Private)" or "(Public)" follows that of the group.
  'groups.invites.from': '{who} invited you to {group}',
  'groups.invites.accept': 'Accept',
  'groups.invites.decline': 'Decline',

  // Not shown at present.
  'groups.invite.invitedYouTo': 'invited you to',
  // Follows "Public", after " · ".
  'groups.invite.studyGroupWord': 'study group',
  'groups.invite.view': 'View',
  // A toast.
  'groups.invite.notPublicAnymore':
    'This group has since gone private. It can’t be viewed, but you can still accept or decline.',

  // Labels of single figures.
  'groups.preview.members': 'Members',
  'groups.preview.online': 'Online',
  'groups.preview.dailyGoal': 'Daily goal',
  'groups.preview.hint': 'Accept the invite to join and see the full group.',
} as const;
