import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { colorScheme, plusColorHex } from '../../../../shared/pet/colors';
import { useTovrin } from '../../store/index';
import { cosmeticsFromState } from '../../store/look';
import { Blob } from './Blob';
import { INK } from './shapes';

/** The pet in the system's tray. The core cannot draw it; the main window's page does, whatever it shows itself. */

const SIDE = 44;

const FIELDS = ['blobSkin', 'blobColor', 'plusColor', 'eyes', 'mouth', 'accessory'] as const;

function lookKey(): string {
  const look = cosmeticsFromState(useTovrin.getState());
  return FIELDS.map((field) => look[field]).join('|');
}

/** Draws the pet anew each time its look has changed; returns the function that ends it. */
export function watchTrayIcon(): () => void {
  let sent: string | undefined;
  return useTovrin.subscribe(() => {
    const key = lookKey();
    if (key === sent) return;
    sent = key;
    void sendTrayIcon();
  });
}

export async function sendTrayIcon(): Promise<void> {
  const key = lookKey();
  const { blobSkin, blobColor, plusColor } = useTovrin.getState();
  let picture: string | null;
  if (blobSkin === 'plus') {
    const color = plusColorHex(plusColor);
    picture = drawnFace(color, color);
  } else {
    // React draws nothing at once while it is drawing, and a change of the store may come from there.
    await new Promise((resolve) => setTimeout(resolve));
    const markup = petSvgMarkup();
    const { top, bottom } = colorScheme(blobColor);
    picture = (markup && (await rasterize(markup))) ?? drawnFace(top, bottom);
  }
  // A newer look is on its way already.
  if (picture && key === lookKey()) window.api.tray.setIcon(picture);
}

function petSvgMarkup(): string | null {
  const host = document.createElement('div');
  host.style.cssText = 'position:fixed;left:-9999px;top:0;pointer-events:none';
  document.body.append(host);
  const root = createRoot(host, { identifierPrefix: 'tray' });
  try {
    flushSync(() => root.render(<Blob mood="idle" size={SIDE} skinOverride="free" />));
    const body = host.querySelector('svg.blob');
    if (!body) return null;
    body.setAttribute('width', `${SIDE}`);
    body.setAttribute('height', `${SIDE}`);
    return new XMLSerializer().serializeToString(body);
  } catch {
    return null;
  } finally {
    root.unmount();
    host.remove();
  }
}

function canvas(): { element: HTMLCanvasElement; pen: CanvasRenderingContext2D } | null {
  const element = document.createElement('canvas');
  element.width = SIDE;
  element.height = SIDE;
  const pen = element.getContext('2d');
  return pen && { element, pen };
}

async function rasterize(markup: string): Promise<string | null> {
  const target = canvas();
  if (!target) return null;
  const image = new Image();
  image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(markup)}`;
  try {
    await image.decode();
  } catch {
    return null;
  }
  target.pen.drawImage(image, 0, 0, SIDE, SIDE);
  return target.element.toDataURL();
}

/** A face simple enough to be drawn by hand, on a grid of 32 units. */
function drawnFace(top: string, bottom: string): string | null {
  const target = canvas();
  if (!target) return null;
  const { element, pen } = target;
  pen.scale(SIDE / 32, SIDE / 32);
  const light = pen.createRadialGradient(16, 11, 2, 16, 16, 15);
  light.addColorStop(0, top);
  light.addColorStop(1, bottom);
  const fill = (x: number, y: number, rx: number, ry: number) => {
    pen.beginPath();
    pen.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
    pen.fill();
  };
  pen.fillStyle = light;
  fill(16, 16, 13, 14);
  pen.fillStyle = INK;
  fill(11.5, 15, 2, 2);
  fill(20.5, 15, 2, 2);
  pen.strokeStyle = INK;
  pen.lineWidth = 1.6;
  pen.lineCap = 'round';
  pen.beginPath();
  pen.arc(16, 18, 4, 0.15 * Math.PI, 0.85 * Math.PI);
  pen.stroke();
  return element.toDataURL();
}
