import { contentRectPx } from '../model/annotationSpace';

export interface Size {
  width: number;
  height: number;
}

/** Whether two pictures are larger side by side than one above the other. */
export function areLargerBeside(box: Size, pictures: readonly Size[]): boolean {
  const areaIn = (width: number, height: number) =>
    pictures.reduce((sum, picture) => {
      const shown = contentRectPx(picture.width, picture.height, width, height);
      return sum + shown.width * shown.height;
    }, 0);
  return areaIn(box.width / 2, box.height) > areaIn(box.width, box.height / 2);
}
