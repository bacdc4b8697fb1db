/** In characters. The server refuses records with longer texts, so forms say it first. */
export const LONGEST_LINE = 1000;
/** Of sizes, and of codes that records hold. */
export const LONGEST_CODE = 100;
