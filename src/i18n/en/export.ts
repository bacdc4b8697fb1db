export const exportTexts = {
  networkFailed:
    'Could not reach the server. Check your connection and try again — nothing was lost.',
  failed: 'Export failed',
  rateLimited: 'Too many requests. Please wait a moment and try again.',
  notAuthenticated: 'Not authenticated',
  noSessions: 'No shooting sessions found',
  noAthletes: 'No athletes in this event',
  downloadFailed: 'Download failed',
  emptyFile: 'Downloaded file is empty',
  noDownloadUrl: 'No download URL received',
  linkExpired: 'PDF link expired. Please try again.',
  unknownError: 'Unknown error',
};
