type ExternalDisplayOwner = 'clock' | 'shooting';

let owner: ExternalDisplayOwner | null = null;

/** Which tool shows something on a second display. */
export const externalDisplayState = {
  getOwner: () => owner,
  setOwner: (next: ExternalDisplayOwner | null): void => {
    owner = next;
  },
  isOwner: (asked: ExternalDisplayOwner) => owner === asked,
  clearOwner: (): void => {
    owner = null;
  },
};
