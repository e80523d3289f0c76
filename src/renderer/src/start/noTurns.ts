/**
 * React listens to every event that there is, on every root. For one that nobody here needs, the browser would wake the page
 * at each turn of each endless animation: sixty times a second when it rains behind the pet.
 */
export function leaveOutTurns(): void {
  const { prototype } = EventTarget;
  const add = prototype.addEventListener;
  prototype.addEventListener = function (type, ...rest) {
    if (type !== 'animationiteration') add.call(this, type, ...rest);
  };
}
