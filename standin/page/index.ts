// Runs the preload script with all that Electron would give it. The host wraps this file in a function whose arguments are
// `options` and `preload`.
import * as electron from './electron'
import { followFiles } from './file-paths'
import { ask } from './line'
import { guardMedia, nameCameras } from './media'
import type { PageOptions } from './messages'

declare const options: PageOptions
declare const preload: (require: (name: string) => unknown, process: object, module: { exports: object }, exports: object) => void

/** A module of Node.js whose functions run in the host. Each call blocks the page until the host has answered. */
const nodeModule = (module: string) =>
  new Proxy(
    {},
    {
      get:
        (_target, name: string) =>
        (...args: unknown[]) =>
          ask((id) => ['node', id, module, name, args]),
    },
  )

followFiles()
nameCameras()
guardMedia()
const { versions, platform, argv } = options
const module = { exports: {} }
const require = (name: string) => (name === 'electron' ? electron : nodeModule(name))
preload(require, { versions, platform, argv, type: 'renderer', env: {} }, module, module.exports)
