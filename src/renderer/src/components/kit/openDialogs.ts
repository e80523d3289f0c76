import { getClickOrigin, type Point } from './clickOrigin';

/** Bottom sheets lie here. Their outer box carries `data-sheet`. */
const SHEET_Z = 70;

/** Where dialogs lie that say nothing else. */
export const DIALOG_Z = 60;

export interface OpenDialog {
  readonly seq: number;
  z: number;
  /** Its own entry in the back stack; none for a dialog that must be answered. */
  backId: number | null;
  /** Whether the first focus goes to a control, or to the panel. */
  controls: boolean;
  panel: HTMLElement | null;
  /** The element that had the focus when the dialog was first drawn, and its ancestors, nearest first. */
  readonly opener: Element | null;
  readonly openerPath: readonly Element[];
  /** The dialog that the opener lay in. */
  readonly parent: OpenDialog | null;
  readonly origin: Point;
}

const openDialogs: OpenDialog[] = [];
let lastSeq = 0;

const inOrder = (a: OpenDialog, b: OpenDialog) => a.z - b.z || a.seq - b.seq;

/** The dialog that keys and steps back belong to: the highest, and of several there the newest. */
export const topmost = (): OpenDialog | undefined => openDialogs.toSorted(inOrder).at(-1);

/** How high the dialog of this number lies. */
export const heightOf = (wanted: number | null): number => openDialogs.find(({ seq }) => seq === wanted)?.z ?? DIALOG_Z;

export const inDialog = (element: Element | null): boolean => openDialogs.some(({ panel }) => panel?.contains(element));

export function describeDialog(): OpenDialog {
  const opener = document.activeElement;
  const openerPath: Element[] = [];
  for (let at = opener?.parentElement; at && at !== document.body; at = at.parentElement) openerPath.push(at);
  return {
    seq: ++lastSeq,
    z: 0,
    backId: null,
    controls: true,
    panel: null,
    opener,
    openerPath: openerPath.filter((element) => element !== document.documentElement),
    parent:
      openDialogs
        .filter(({ panel }) => panel?.contains(opener))
        .toSorted(inOrder)
        .at(-1) ?? null,
    origin: getClickOrigin(),
  };
}

export function addDialog(dialog: OpenDialog): () => void {
  openDialogs.push(dialog);
  return () => {
    openDialogs.splice(openDialogs.indexOf(dialog), 1);
  };
}

const FOCUSABLE = 'button, [href], input, select, textarea, [tabindex]';

export const isControl = (element: Element): boolean =>
  element.matches(FOCUSABLE) && !element.hasAttribute('disabled') && element.getAttribute('tabindex') !== '-1';

/** The controls that the keyboard can reach in there, in its order, whether or not it shows. */
export const tabbables = (container: Element): HTMLElement[] =>
  [...container.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(isControl);

/** The last bottom sheet that holds something to press. */
export const openSheet = (): Element | undefined =>
  [...document.querySelectorAll('[data-sheet]')].findLast((sheet) => tabbables(sheet).length > 0);

export function underSheet({ z, panel }: OpenDialog): boolean {
  const sheet = openSheet();
  if (!sheet || !panel || z > SHEET_Z) return false;
  return z < SHEET_Z || Boolean(panel.compareDocumentPosition(sheet) & Node.DOCUMENT_POSITION_FOLLOWING);
}
