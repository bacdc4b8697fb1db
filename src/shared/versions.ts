/** -1, 0 or 1. Part by part: 1.10.0 is newer than 1.9.9, and 1.2 equals 1.2.0. */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const left = a.split('.').map(Number);
  const right = b.split('.').map(Number);
  for (let index = 0; index < Math.max(left.length, right.length); index++) {
    const leftPart = left[index] ?? 0;
    const rightPart = right[index] ?? 0;
    // A part that is no number is neither smaller nor larger than anything.
    if (leftPart < rightPart) return -1;
    if (leftPart > rightPart) return 1;
  }
  return 0;
}

export function isUpdateAvailable(current: string, latest: string): boolean {
  return compareVersions(current, latest) < 0;
}

export function isForceUpdateRequired(current: string, minimum: string): boolean {
  return compareVersions(current, minimum) < 0;
}
