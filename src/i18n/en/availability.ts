export const availability = {
  title: 'Availability',
  available: 'Available',
  availableHint: 'Nothing recorded. Your coach sees the normal signals.',
  states: {
    away: 'Away',
    injured: 'Injured',
    ill: 'Ill',
    unavailable: 'Unavailable',
  },
  record: 'Record',
  imBack: "I'm back",
  /** The same, pressed by a coach. */
  availableAgain: 'Available again',
  availableTomorrow: 'Available again from tomorrow',
  from: 'From',
  until: 'Until',
  addEndDate: 'Add an end date',
  openEndedHint: 'Leave it open if you do not know yet — you can end it any time.',
  notePlaceholder: 'Note (optional)',
  save: 'Save',
  saveError: 'Could not save. It stays on this phone and will sync later.',
  endBeforeStart: 'The end date cannot be before the start date.',
  sinceOpen: 'Since {{date}} · still open',
  notSyncedYet: 'Not synced yet',
  history: 'History',
  noHistory: 'Nothing recorded yet.',
  deleteTitle: 'Delete this record?',
  deleteWarning:
    'This removes it from your history for good. To say you are back, end the block instead.',
  privacyAway: 'Your coach sees that you are away. "Away" is not health information.',
  privacyHealth:
    'Your coach sees that you are unavailable. He sees the reason only if you share it, or if he recorded it himself.',
};
