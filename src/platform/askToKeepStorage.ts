/** What an installed app writes stays until it is uninstalled. */
export async function askToKeepStorage(): Promise<void> {}
