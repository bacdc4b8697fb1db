/** Lets the browser forget the picked file; the user's own stays. */
export function discardPicked(uri: string): void {
  URL.revokeObjectURL(uri);
}
