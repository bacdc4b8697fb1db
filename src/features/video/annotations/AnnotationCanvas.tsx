import { memo } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Circle, Line, Path, Polyline, Text as SvgText } from 'react-native-svg';
import {
  denormalize,
  keptOnPicture,
  LABEL_SIZE,
  labelAnchor,
  pointRadius,
  toFreehandPath,
  toPolylinePoints,
} from '../model/annotationPixels';
import { angleAt, isVisibleAt, pointsAtTime } from '../model/annotationTime';
import type { Annotation } from '../model/videoProject';

const TEXT_EDGE = 'rgba(0,0,0,0.7)';

interface Props {
  annotations: readonly Annotation[];
  /** Seconds of the clip. */
  time: number;
  width: number;
  height: number;
}

/** The drawings of a clip over its picture. Touches reach what lies below. */
export function AnnotationCanvas({ annotations, time, width, height }: Props) {
  if (!(width > 0 && height > 0)) return null;
  return (
    <Svg width={width} height={height} style={[StyleSheet.absoluteFill, untouched]}>
      {annotations
        .filter((annotation) => isVisibleAt(annotation, time))
        .map((annotation) => (
          <Shape
            key={annotation.id}
            annotation={annotation}
            // Others can't move.
            time={annotation.keyframes.length > 1 ? time : 0}
            width={width}
            height={height}
          />
        ))}
    </Svg>
  );
}

const untouched = { pointerEvents: 'none' } as const;

interface ShapeProps extends Omit<Props, 'annotations'> {
  annotation: Annotation;
}

const Shape = memo(function Shape({ annotation, time, width, height }: ShapeProps) {
  const { kind, style } = annotation;
  const points = pointsAtTime(annotation, time);
  const stroke = { stroke: style.color, strokeWidth: style.strokeWidth, fill: 'none' };
  const anchor = labelAnchor(points, width, height);
  const words = (text: string, size: number) =>
    anchor && (
      <Words {...keptOnPicture(anchor, { text, size }, width, height)} color={style.color}>
        {text}
      </Words>
    );

  if (kind === 'freehand') {
    return (
      <Path
        d={toFreehandPath(points, width, height)}
        strokeLinecap="round"
        strokeLinejoin="round"
        {...stroke}
      />
    );
  }
  if (kind === 'polyline') {
    const radius = pointRadius(style.strokeWidth);
    return (
      <>
        <Polyline points={toPolylinePoints(points, width, height)} {...stroke} />
        {points.map((point, index) => {
          const { x, y } = denormalize(point, width, height);
          return <Circle key={index} cx={x} cy={y} r={radius} fill={style.color} />;
        })}
      </>
    );
  }
  if (kind === 'angle') {
    const [first, vertex, second] = points.map((point) => denormalize(point, width, height));
    const angle = angleAt(annotation, time, width / height);
    const arm = (end: typeof first) =>
      end && vertex && <Line x1={end.x} y1={end.y} x2={vertex.x} y2={vertex.y} {...stroke} />;
    return (
      <>
        {arm(first)}
        {arm(second)}
        {angle !== null && words(`${Math.round(angle)}°`, 14)}
      </>
    );
  }
  return style.label ? words(style.label, LABEL_SIZE) : null;
});

interface WordsProps {
  x: number;
  y: number;
  size: number;
  color: string;
  children: string;
}

/** With a dark edge: films of this sport are full of snow. */
function Words({ x, y, size, color, children }: WordsProps) {
  const words = { x, y, fontSize: size, fontWeight: 'bold' } as const;
  return (
    <>
      <SvgText {...words} stroke={TEXT_EDGE} strokeWidth={size / 5} strokeLinejoin="round">
        {children}
      </SvgText>
      <SvgText {...words} fill={color}>
        {children}
      </SvgText>
    </>
  );
}
