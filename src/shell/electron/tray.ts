import { type NativeImage, nativeImage, Tray } from 'electron';
import type { Shell } from '../contract';
import { buildMenu } from './menu';

export const tray: Shell['tray'] = {
  create(icon, events) {
    const item = new Tray(pictureOf(icon));
    item.on('click', () => events.onClick());
    return {
      setIcon: (dataUrl) => item.setImage(pictureOf(dataUrl)),
      setTooltip: (text) => item.setToolTip(text),
      setMenu: (items) => item.setContextMenu(buildMenu(items)),
    };
  },
};

const MAC_POINTS = 18;

/** macOS draws a picture as large as it is, so it gets one of the right size for plain and for fine displays. */
function pictureOf(dataUrl: string): NativeImage {
  const source = nativeImage.createFromDataURL(dataUrl);
  if (process.platform !== 'darwin' || source.isEmpty()) return source;
  const picture = nativeImage.createEmpty();
  for (const scaleFactor of [1, 2]) {
    const side = MAC_POINTS * scaleFactor;
    const buffer = source.resize({ width: side, height: side, quality: 'best' }).toPNG();
    picture.addRepresentation({ scaleFactor, buffer, width: side, height: side });
  }
  return picture;
}
