/** What an installed app writes stays until it is uninstalled. */
export function askToKeepStorage(): void {}
