/**
 * Keeps the second half of a double tap away from what has just appeared under the finger:
 * saving a form in a hurry would press whatever lies below its button.
 */
export type CoverLastPress = () => void;
