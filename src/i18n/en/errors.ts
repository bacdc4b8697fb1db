export const errors = {
  title: 'Something went wrong',
  message:
    'The app encountered an unexpected error and could not complete your request. Please try again, and if the problem persists, restart the app.',
  screen: 'Screen',
  screenError: 'This screen stopped working',
  screenErrorMessage:
    'This screen encountered an error. You can try again or go back to continue using the app.',
  details: 'Details',
  tryAgain: 'Try Again',
};
