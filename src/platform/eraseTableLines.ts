/** Of 255, between a line and the paper beside it. */
const CONTRAST = 24;

/**
 * Paints the printed lines of a table over: between them the recogniser misses whole rows. They are longer than any
 * stroke of a letter, whose usual width is in pixels.
 */
export function eraseTableLines(page: OffscreenCanvas, letterWidth: number): void {
  const { width, height } = page;
  const context = page.getContext('2d')!;
  const image = context.getImageData(0, 0, width, height);
  const { data } = image;
  const away = Math.round(letterWidth / 2);
  /** The steps are from one pixel to the next, along the lines and across them. */
  const erase = (count: number, length: number, along: number, across: number, longest: number) => {
    // Green is nearly the lightness.
    const lightness = (pixel: number) => data[4 * pixel + 1]!;
    /** Letters may stand on one side. */
    const paperBeside = (pixel: number) => {
      const [before, behind] = [pixel - away * across, pixel + away * across];
      return lightness(before) > lightness(behind) ? before : behind;
    };
    for (let line = away; line < count - away; line++) {
      let start = 0;
      for (let at = 0; at <= length; at++) {
        const pixel = line * across + at * along;
        if (at < length && lightness(paperBeside(pixel)) - lightness(pixel) > CONTRAST) continue;
        for (let on = start; at - start > longest && on < at; on++) {
          const dark = line * across + on * along;
          const paper = 4 * paperBeside(dark);
          // With its blurred edges.
          for (let edge = -2; edge <= 2; edge++) {
            data.copyWithin(4 * (dark + edge * across), paper, paper + 3);
          }
        }
        start = at + 1;
      }
    }
  };
  erase(height, width, 1, width, 8 * letterWidth);
  erase(width, height, width, 1, 3 * letterWidth);
  context.putImageData(image, 0, 0);
}
