const isMissing = (version: string | undefined): boolean => !version?.trim()
const leadingNumber = (part: string): number => Number.parseInt(part, 10)
const signOfDifference = (a: number, b: number): number => Math.sign(a - b)

function compareReleases(a: string[], b: string[]): number {
  const common = Math.min(a.length, b.length)
  for (let at = 0; at < common; at++) {
    const difference = signOfDifference(leadingNumber(a[at]!), leadingNumber(b[at]!))
    if (Number.isNaN(difference)) {
      throw new Error(
        `Parts of the version can't be parsed into digits, longerVersion: ${a.join('.')}, shorterVersion: ${b.join('.')}, ` +
          `part's that throw exception - of the first: ${a[at]}, second: ${b[at]}`,
      )
    }
    if (difference !== 0) return difference
  }
  const longer = a.length > b.length ? a : b
  for (const part of longer.slice(common)) {
    const number = leadingNumber(part)
    if (Number.isNaN(number)) {
      throw new Error(
        `Parts of the version can't be parsed into digits, firstVersion: ${longer.join('.')}, ` +
          `part's that throw exception - of the first: ${part}`,
      )
    }
    if (number > 0) return longer === a ? 1 : -1
  }
  return 0
}

function comparePreReleases(a: string[], b: string[]): number {
  for (let at = 0; at < Math.min(a.length, b.length); at++) {
    const [first, second] = [a[at]!, b[at]!]
    const difference = signOfDifference(leadingNumber(first), leadingNumber(second))
    if (difference) return difference
    if (Number.isNaN(difference) && first !== second) return first > second ? 1 : -1
  }
  return signOfDifference(a.length, b.length)
}

function parse(version: string) {
  const [release = '', ...rest] = version.trim().split('-')
  return { release: release.split(/[_+.]/), preRelease: rest.length > 0 ? rest.join('-').split('.') : undefined }
}

/** 1, 0 or -1: missing trailing parts count as zero, and a pre-release ("2.0.0-beta.1") is below its release. */
export function compareVersions(a: string | undefined, b: string | undefined): number {
  if (isMissing(a) && isMissing(b)) throw new Error('Arguments are empty or null')
  if (isMissing(a)) return -1
  if (isMissing(b)) return 1
  const [first, second] = [parse(a!), parse(b!)]
  const difference = compareReleases(first.release, second.release)
  if (difference !== 0) return difference
  if (first.preRelease && second.preRelease) return comparePreReleases(first.preRelease, second.preRelease)
  return first.preRelease ? -1 : second.preRelease ? 1 : 0
}

/** False also for versions that can't be compared. */
export function isVersionGreater(a: string | undefined, b: string | undefined): boolean {
  if (isMissing(a) || isMissing(b)) return false
  try {
    return compareVersions(a, b) === 1
  } catch {
    return false
  }
}

/** Whether a version is missing, "Unknown", all zeros, or not a version at all. */
export function isZeroVersion(version: string | undefined): boolean {
  if (isMissing(version) || version === 'Unknown') return true
  try {
    return compareVersions(version, '0') === 0
  } catch {
    return true
  }
}
