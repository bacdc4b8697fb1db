/** A hurried finger taps twice within that time and means one tap. */
export const DOUBLE_TAP_MS = 300;
