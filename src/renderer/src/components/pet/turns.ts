/**
 * Pets of other people come in crowds, and a crowd that breathes all day would cost more than all else. Of those in sight
 * a few live at a time, each for some breaths; then it is the turn of others. They begin together, because what moves in
 * the same steps needs no more frames than one pet does. The style sheet ends a turn: where it halts the pets, in a window
 * that nobody sees say, nothing goes on here either.
 */
const AT_ONCE = 4;
const PAUSE_MS = 800;

const inSight = new Set<HTMLElement>();
const living = new Set<HTMLElement>();
let soon: ReturnType<typeof setTimeout> | undefined;
let watcher: IntersectionObserver | undefined;

function callNext(): void {
  clearTimeout(soon);
  if (inSight.size > 0) soon = setTimeout(choose, PAUSE_MS);
}

/** The largest come first: the one in a dialog before those in the list behind it. Nobody's turn ends for an equal. */
function choose(): void {
  const rank = (pet: HTMLElement) => Number(pet.dataset.size) + (living.has(pet) ? 1 : Math.random());
  const ranks = new Map([...inSight].filter((pet) => !pet.closest('[inert]')).map((pet) => [pet, rank(pet)]));
  const chosen = [...ranks.keys()].sort((a, b) => (ranks.get(b) ?? 0) - (ranks.get(a) ?? 0)).slice(0, AT_ONCE);
  for (const pet of living) if (!chosen.includes(pet)) rest(pet);
  for (const [at, pet] of chosen.entries()) {
    if (living.has(pet)) continue;
    living.add(pet);
    // Every other one breathes in while the rest breathe out, and none blinks just when another does.
    pet.style.setProperty('--late', `${(at % 2) / 2}`);
    pet.style.setProperty('--blinks', `${4 * Math.random()}s`);
    pet.toggleAttribute('data-lives', true);
  }
}

function rest(pet: HTMLElement): void {
  living.delete(pet);
  pet.toggleAttribute('data-lives', false);
}

function endTurn(pet: HTMLElement): void {
  rest(pet);
  if (living.size === 0) callNext();
}

function look(entries: IntersectionObserverEntry[]): void {
  for (const { target, isIntersecting } of entries) {
    const pet = target as HTMLElement;
    if (isIntersecting) inSight.add(pet);
    else if (inSight.delete(pet)) rest(pet);
  }
  callNext();
}

/** Lets the pet live when it is its turn; returns the function that ends that. */
export function takeTurns(pet: HTMLElement): () => void {
  watcher ??= new IntersectionObserver(look);
  watcher.observe(pet);
  const ended = ({ animationName }: AnimationEvent) => animationName.endsWith('float') && endTurn(pet);
  pet.addEventListener('animationend', ended);
  return () => {
    watcher?.unobserve(pet);
    pet.removeEventListener('animationend', ended);
    inSight.delete(pet);
    endTurn(pet);
  };
}
