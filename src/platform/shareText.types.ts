/**
 * Hands a text to the share sheet. Where there is none the text is copied, and the caller says so.
 * To close the sheet without sharing is no failure.
 */
export type ShareText = (text: string) => Promise<'offered' | 'copied'>;
