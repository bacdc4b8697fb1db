/** In shares of the font size; the widest of the systems' fonts. */
const DIGIT_WIDTH = 0.7;
const MARK_WIDTH = 0.4;
export const LINE_HEIGHT = 1.2;

/** How wide a time is, in font sizes. */
export const widthOfTime = (time: string) =>
  [...time].reduce((sum, sign) => sum + (/\d/.test(sign) ? DIGIT_WIDTH : MARK_WIDTH), 0);
