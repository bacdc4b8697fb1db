export const GUIDE_KINDS = ['none', 'thirds', 'grid', 'center', 'diagonals'] as const;
export type GuideKind = (typeof GUIDE_KINDS)[number];

export interface Segment {
  x1: number;
  y1: number;
  x2: number;
  y2: number;
}

/** Lines over a picture by which a camera is held straight, or a body's posture is judged. */
export function guideSegments(kind: GuideKind, width: number, height: number): Segment[] {
  if (!(width > 0 && height > 0)) return [];
  const cross = (share: number): Segment[] => [
    { x1: width * share, y1: 0, x2: width * share, y2: height },
    { x1: 0, y1: height * share, x2: width, y2: height * share },
  ];
  switch (kind) {
    case 'thirds':
      return [1, 2].flatMap((part) => cross(part / 3));
    case 'grid':
      return [1, 2, 3, 4, 5].flatMap((part) => cross(part / 6));
    case 'center':
      return cross(1 / 2);
    case 'diagonals':
      return [
        { x1: 0, y1: 0, x2: width, y2: height },
        { x1: width, y1: 0, x2: 0, y2: height },
      ];
    default:
      return [];
  }
}
