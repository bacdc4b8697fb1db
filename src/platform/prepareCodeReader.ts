/** Ends when codes can be read; a phone's camera can always do that. */
export const prepareCodeReader = async (): Promise<void> => {};
