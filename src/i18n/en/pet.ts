export const pet = {
  // The title of a page, which petMod.body and others name with the same words.
  'customize.title': 'Pet customization',
  // Two kinds of pet to choose from: "Free" costs nothing.
  'customize.skin.free': 'Free',
  'customize.skin.plus': 'Premium',

  // Not shown at present, like the one below.
  'customize.hat': 'Hat',
  'customize.glasses': 'Glasses',
  // Titles of what the pet wears on its head, and on its face.
  'customize.head': 'Head',
  'customize.others': 'Others',
  'customize.petName': 'Pet name',
  'customize.petNameBad': 'Please pick a friendlier name.',
  // A badge beside the changed pet, and the tooltip of the button that takes the changes back.
  'customize.unsaved': 'Unsaved',
  'customize.undoChanges': 'Undo changes',
  // Tooltips.
  'customize.editName': 'Edit name',
  'customize.saveName': 'Save name',
  'customize.randomName': 'Random name',
  'customize.birthday': 'Pet birthday',
  // Three switches.
  'customize.adaptFaceFocus': 'Adapt face during focus',
  'customize.adaptFaceBreak': 'Adapt face during break',
  'customize.eyeTracking': 'Eyes follow the cursor',
  // {age} is put together from the three texts below, as the language lists things: "(1y, 2m, and 3d old)". They are
  // years, months and days.
  'customize.ageOld': '({age} old)',
  'customize.ageY': '{n}y',
  'customize.ageM': '{n}m',
  'customize.ageD': '{n}d',
  // Not shown at present.
  'customize.ageAnd': 'and',
  // In place of the name of what is still locked.
  'customize.locked': 'Reach level {n} to unlock',
  // Titles of what can be chosen.
  'customize.color': 'Color',
  'customize.accessory': 'Accessory',
  // Somebody who tested Tovrin before it was published: the title of an accessory of their own. The line below is
  // the tooltip for everybody else.
  'customize.founder': 'Founding Tester',
  'customize.founderLocked': 'Founding testers only',
  'customize.eyes': 'Eyes',
  'customize.mouth': 'Mouth',
  'customize.save': 'Save',
  // One button: makes the kind of pet in view the user's pet, or says that it is.
  'customize.chooseAsPet': 'Choose as pet',
  'customize.currentlyChosen': 'Currently chosen as pet',

  // Tooltips of pictures, here and for all below: shapes of eyes and mouths, colours of the pet, and what it wears.
  // Short names, without an article.
  'eyes.default': 'Default',
  'eyes.round': 'Round',
  'eyes.oval': 'Oval',
  'eyes.dot': 'Dot',
  'eyes.sleepy': 'Sleepy',
  'eyes.star': 'Star',
  'eyes.wide': 'Wide',
  // A piercing look.
  'eyes.angry': 'Sharp',

  // What the mouth does. "Kitty" has the shape of a cat's.
  'mouth.default': 'Default',
  'mouth.smile': 'Smile',
  'mouth.grin': 'Grin',
  'mouth.cat': 'Kitty',
  'mouth.open': 'Surprised',
  'mouth.flat': 'Neutral',
  'mouth.tongue': 'Tongue',
  'mouth.wavy': 'Wavy',

  // Colours, named after things: "Sky" is sky blue, "Rose" the flower's pink. In the welcome too.
  'color.violet': 'Violet',
  'color.ocean': 'Ocean',
  'color.sky': 'Sky',
  'color.mint': 'Mint',
  'color.sage': 'Sage',
  'color.lime': 'Lime',
  'color.amber': 'Amber',
  'color.peach': 'Peach',
  'color.coral': 'Coral',
  'color.rose': 'Rose',
  'color.bubblegum': 'Bubblegum',
  'color.lavender': 'Lavender',
  'color.sunset': 'Sunset',
  'color.forest': 'Forest',
  'color.midnight': 'Midnight',
  'color.slate': 'Slate',
  'color.turquoise': 'Turquoise',
  'color.grape': 'Grape',
  'color.flamingo': 'Flamingo',
  'color.cherry': 'Cherry',
  'color.tangerine': 'Tangerine',
  'color.chocolate': 'Chocolate',
  'color.cream': 'Cream',
  'color.onyx': 'Onyx',

  // Nothing is worn.
  'accessory.none': 'None',
  'accessory.hat': 'Hat',
  'accessory.bow': 'Bow',
  'accessory.glasses': 'Glasses',
  'accessory.crown': 'Crown',
  'accessory.flower': 'Flower',
  'accessory.headphones': 'Headphones',
  'accessory.tiara': 'Tiara',
  'accessory.necklace': 'Necklace',
  'accessory.monocle': 'Monocle',
  'accessory.partyhat': 'Party hat',
  'accessory.beanie': 'Beanie',
  'accessory.halo': 'Halo',
  'accessory.bowtie': 'Bow tie',
  'accessory.star': 'Star',
  'accessory.eyepatch': 'Eyepatch',
  // A badge for customize.founder.
  'accessory.founder': 'Founder',
  'accessory.queen-crown': 'Queen crown',
  'accessory.imperial-crown': 'Imperial crown',
  'accessory.top-hat': 'Top hat',
  'accessory.fedora': 'Fedora',
  'accessory.western-hat': 'Western hat',
  'accessory.outback-hat': 'Outback hat',
  'accessory.pilgrim-hat': 'Pilgrim hat',
  'accessory.billed-cap': 'Billed cap',
  'accessory.winter-hat': 'Winter hat',
  'accessory.santa-hat': 'Santa hat',
  'accessory.propeller-beanie': 'Propeller beanie',
  'accessory.jester-hat': 'Jester hat',
  'accessory.chef-toque': 'Chef toque',
  'accessory.pointy-hat': 'Pointy hat',
  'accessory.flower-hat': 'Flower hat',
  // A young plant on the head, as the one below.
  'accessory.new-shoot': 'New shoot',
  'accessory.sprout': 'Sprout',
  'accessory.beret': 'Beret',
  'accessory.party-hat': 'Party hat',
  'accessory.grad-cap': 'Graduation cap',
  // A star like that on a Christmas tree.
  'accessory.star-topper': 'Star topper',
  'accessory.sunglasses': 'Sunglasses',
  'accessory.prank-glasses': 'Prank glasses',
  'accessory.protection-glasses': 'Protection glasses',
  'accessory.mustache': 'Moustache',
  'accessory.clown-nose': 'Clown nose',
  'accessory.face-mask': 'Face mask',
  'accessory.eye-patch': 'Eye patch',

  // A card with a button. {name} is the new name.
  'petMod.title': 'Your pet’s name was changed',
  'petMod.body':
    'When your pet’s name synced to your account, it was flagged as explicit content, so we changed it to {name}. You can pick a new name any time in Pet customization.',
  'petMod.gotIt': 'Got it',
} as const;
