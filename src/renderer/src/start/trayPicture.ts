const SIDE = 44;

/** Gives the system's tray a picture, without which there is none: a plain face in the accent of the theme. */
export function sendTrayPicture(): void {
  const canvas = document.createElement('canvas');
  canvas.width = SIDE;
  canvas.height = SIDE;
  const pen = canvas.getContext('2d');
  if (!pen) return;
  const disc = (x: number, y: number, radius: number) => {
    pen.beginPath();
    pen.arc(x, y, radius, 0, 2 * Math.PI);
    pen.fill();
  };
  const colour = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name);
  pen.fillStyle = colour('--color-teal-400');
  disc(SIDE / 2, SIDE / 2, 18);
  pen.fillStyle = colour('--color-on-accent');
  for (const x of [16, 28]) disc(x, 19, 3);
  window.api.tray.setIcon(canvas.toDataURL());
}
