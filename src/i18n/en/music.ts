export const music = {
  // The title of a page, and a tooltip. "Soundscapes" are sounds like rain, and calm music.
  'music.title': 'Soundscapes',
  // Not shown at present.
  'music.subtitle': 'Calm sounds to focus along with.',
  'music.empty': 'No tracks yet. Check back soon.',
  // Not shown at present.
  'music.loading': 'Loading soundscapes…',
  // A toast.
  'music.loadError': "Couldn't play that track. Check your connection and try again.",
  // Tooltips of buttons, here and below: what a click does.
  'music.play': 'Play',
  // Not shown at present.
  'music.nowPlaying': 'Now playing',
  'music.pause': 'Pause',
  // Goes on with a paused track.
  'music.resume': 'Play',
  // Read aloud only: the bar that shows how far the track is, and can be moved.
  'music.seek': 'Seek',
  // After "∞", in place of a length: the sound has no end.
  'music.endless': 'Endless',
  'music.headphonesHint': 'Headphones recommended',
  // Tooltips of one button: nothing is repeated, the whole list is, or one track.
  'music.loop': 'Loop',
  'music.loopAll': 'Looping the list',
  'music.loopOne': 'Repeating this track',
  'music.shuffle': 'Shuffle',
  'music.shuffleOn': 'Shuffling (click to turn off)',
  // Not only tracks: these two also turn the pages of lists.
  'music.prev': 'Previous',
  'music.next': 'Next',
  'music.volume': 'Volume',
  'music.mute': 'Mute',
  'music.unmute': 'Unmute',
  'music.close': 'Close player',
  // Tooltips.
  'music.pickPlay': 'Play a soundscape',
  'music.stopPick': 'Stop and pick another',
  // Tooltip of a lock.
  'music.webOnly': 'This one plays only on the website.',
  'music.downloading': 'Downloading…',
  // Toasts.
  'music.offlineUnavailable': 'Not downloaded yet. Connect to the internet to play it.',
  'music.skippingOffline': "You're offline, so soundscapes that aren't downloaded yet are skipped.",
  'music.noneDownloaded': 'None of these soundscapes are downloaded yet. Connect to the internet to play them.',
  // Tooltip of a heart: a click adds the track to the favorites.
  'music.like': 'Like',
  'music.favorites': 'Favorites',
  'music.noFavorites': 'No favorites yet. Tap the heart on a track to save it.',
  // Tooltips of buttons that are on or off. The brackets say what a click does.
  'music.syncBg': 'Match the background to the soundscape',
  'music.pin': 'Pin the player',
  'music.pinnedOn': 'Pinned (click to let the player hide when you move away)',
  'music.pinnedOff': 'Auto-hides (click to keep the player pinned)',
  // A category is a group of soundscapes, such as "Nature".
  'music.playCategory': 'Play this category',
  'music.collapseCategory': 'Collapse',
  'music.expandCategory': 'Expand',

  // The title of a page with pictures that stand behind the pet.
  'bg.title': 'Backgrounds',
  // Not shown at present, like the one below.
  'bg.subtitle': 'Choose what’s behind Tovrin.',
  'bg.themeApplies': 'Your theme’s own backdrop is in use.',
  // On a picture that is still locked: it opens at this level.
  'bg.unlockLevel': 'Level {n}',
  // On the picture that is in use. Keep it short.
  'bg.applied': 'Applied',
  'bg.needsInternet': 'Not downloaded yet. Connect to the internet to use this background.',
  // Not shown at present.
  'bg.matchingSoundtrack': 'Matching soundscape',

  // Other texts name this switch, with the same words.
  'bg.staticMotion.title': 'Freeze background motion',

  // A dialog: the background changes by itself.
  'bg.loop.title': 'Rotate the background',
  'bg.loop.desc': 'Pick one or more scenes to cycle behind Tovrin, and how often to switch.',
  // {v} is "30s" or "5 min".
  'bg.loop.every': 'Change every {v}',
  'bg.loop.none': 'No scenes to rotate yet. Unlock or download one first.',

  'bg.themeBackdrop.title': 'Use the theme backdrop',
} as const;
