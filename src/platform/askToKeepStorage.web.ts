/**
 * A browser whose disk is full deletes all that a page has not asked for: records that weren't sent yet, and films, of
 * which there is no other copy. Some ask the user, who may take long to answer.
 */
export function askToKeepStorage(): void {
  navigator.storage?.persist?.().catch(() => {});
}
