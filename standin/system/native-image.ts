import { existsSync } from 'node:fs'
import type * as Electron from 'electron'

type Size = Electron.Size

/** A picture that is never drawn, so that only its path and size are kept. */
export class NativeImage implements Partial<Omit<Electron.NativeImage, 'resize'>> {
  constructor(
    readonly path = '',
    readonly size: Size = { width: 0, height: 0 },
  ) {}
  isEmpty = (): boolean => !existsSync(this.path)
  resize = ({ width = this.size.width, height = this.size.height }: Electron.ResizeOptions): NativeImage =>
    new NativeImage(this.path, { width, height })
}

export const nativeImage = {
  createEmpty: () => new NativeImage(),
  createFromPath: (path: string) => new NativeImage(path),
} satisfies { [name in keyof typeof Electron.nativeImage]?: unknown }
