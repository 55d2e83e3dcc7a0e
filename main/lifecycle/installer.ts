const STEPS = ['--squirrel-install', '--squirrel-updated', '--squirrel-uninstall', '--squirrel-obsolete']

/** The Windows installer starts the application for each of its steps, which it does nothing for. */
export const isInstallerStep = (): boolean => process.platform === 'win32' && STEPS.some((step) => process.argv[1] === step)
