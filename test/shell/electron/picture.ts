/** Pictures know their size and bytes; nothing here draws. */
class NativeImage {
  private readonly representations: unknown[] = [];

  constructor(
    private readonly png: Buffer,
    private readonly size = { width: 0, height: 0 },
  ) {}

  isEmpty(): boolean {
    return this.png.length === 0 && this.representations.length === 0;
  }

  getSize() {
    return this.size;
  }

  resize({ width = this.size.width, height = this.size.height }: { width?: number; height?: number }): NativeImage {
    return new NativeImage(this.png, { width, height });
  }

  toPNG(): Buffer {
    return this.png;
  }

  addRepresentation(representation: { buffer: Buffer }): void {
    this.representations.push(representation);
  }
}

const PNG_HEAD = 24;

export function pictureOf(png: Buffer): NativeImage {
  if (!Buffer.isBuffer(png)) throw new TypeError('buffer must be a node Buffer');
  if (png.length < PNG_HEAD) return new NativeImage(Buffer.alloc(0));
  return new NativeImage(png, { width: png.readUInt32BE(16), height: png.readUInt32BE(20) });
}

export const nativeImage = {
  createEmpty: () => new NativeImage(Buffer.alloc(0)),
  createFromBuffer: pictureOf,
  createFromDataURL: (address: string) => pictureOf(Buffer.from(address.split(',')[1] ?? '', 'base64')),
};
