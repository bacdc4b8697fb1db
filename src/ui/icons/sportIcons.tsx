import { Circle, Path } from 'react-native-svg';
import { FilledIcon, type IconProps, LineIcon } from './IconFrame';

export function ShootingIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      {/* A wider stroke would overlap itself and leave a seam inside the dot. */}
      <Circle cx={12} cy={12} r={0.5} fill={props.color} strokeWidth={1} />
      <Circle cx={12} cy={12} r={7} />
      <Path d="M12 2v3" />
      <Path d="M2 12h3" />
      <Path d="M12 22v-3" />
      <Path d="M22 12h-3" />
    </LineIcon>
  );
}

export function CompetitionIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M7 3h10v5a5 5 0 0 1-10 0z" />
      <Path d="M7 5H3v1a4 4 0 0 0 4 4M17 5h4v1a4 4 0 0 1-4 4" />
      <Path d="M12 13v4M8.5 21l1-4h5l1 4M6 21h12" />
    </LineIcon>
  );
}

export function TrainingCampIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M3.5 20L10 7l4 7 2-2.5 4.5 8.5" />
      <Path d="M2 20h20" />
      <Circle cx={18} cy={5} r={2} />
    </LineIcon>
  );
}

export function TrainingIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M4 4l2 2M9 9l6 6M18 18l2 2" />
      <Path d="M3 9l6-6 3 3-6 6zM12 18l6-6 3 3-6 6z" />
    </LineIcon>
  );
}

// The two silhouettes are drawn on a square of their own.
const STANCE_VIEWBOX = '0 0 16.933 16.933';

// Head, rifle and body. All outlines run clockwise: where two that run against each other
// overlap, there would be a hole.
const proneShape = [
  'M10.73 4.78A1.6 1.7 18 0 1 9.67 8.02A1.6 1.7 18 0 1 10.73 4.78z',
  'M8.02 8.62Q7.94 8.43 8.12 8.35L15.79 4.94Q16.07 4.81 16.19 5.09L16.27 5.27Q16.39 5.55 16.12 5.67L14.93 6.2Q14.66 6.32 14.56 6.58Q14.45 6.85 14.18 6.97L10.25 8.72L8.75 9.78Q8.59 9.9 8.51 9.71z',
  'M7.79 8.31Q8.4 7.8 9.2 7.76L10.2 7.7L10.2 8.7Q10.2 9.2 10.54 9.57L11.3 10.38Q11.5 10.6 11.57 10.31L12.3 7L13.4 6.6L12.72 11.51Q12.6 12.4 11.89 12.27Q11.5 12.2 11.08 11.92L10.07 11.24Q9.4 10.8 8.76 11.28L8.2 11.7Q7.4 12.3 6.4 12.3L1.2 12.3Q.7 12.3 .75 11.8L.85 10.7Q.9 10.2 1.4 10.2L1.5 10.2Q1.9 10.2 2 10.59L2 10.61Q2.1 11 2.5 10.95L3.31 10.84Q4.3 10.7 5.1 10.3Q5.9 9.9 6.67 9.26z',
].join(' ');

const standingShape = [
  'M6.6 .9A1.6 1.7 0 0 1 6.6 4.3A1.6 1.7 0 0 1 6.6 .9z',
  'M4.4 3.7Q4.4 3.5 4.6 3.5L14.1 3.5Q14.4 3.5 14.4 3.8L14.4 4Q14.4 4.3 14.1 4.3L11.7 4.3Q11.4 4.3 11.2 4.5Q11 4.7 10.7 4.7L6.4 4.7L4.6 5.06Q4.4 5.1 4.4 4.9z',
  'M4.08 4.8Q4.6 4.2 5.4 4.2L7 4.2L7.1 4.61Q7.2 5 7.38 5.36L7.97 6.53Q8.1 6.8 8.2 6.52L9 4.2L10.1 4.2L8.92 7.75Q8.6 8.7 7.82 8.08L7.41 7.75Q7.1 7.5 7.13 7.9L7.21 8.8Q7.3 9.8 7.53 10.77L8.51 14.81Q8.6 15.2 9 15.2L9.3 15.2Q9.7 15.2 9.7 15.6L9.7 15.7Q9.7 16.1 9.3 16.1L8.1 16.1Q7.6 16.1 7.44 15.62L6.16 11.68Q6 11.2 5.87 11.68L5.01 14.81Q4.9 15.2 5.3 15.2L5.5 15.2Q5.9 15.2 5.9 15.6L5.9 15.7Q5.9 16.1 5.5 16.1L4.2 16.1Q3.7 16.1 3.78 15.61L4.55 10.59Q4.7 9.6 4.74 8.6L4.79 7.3Q4.8 6.9 4.47 7.13L3.4 7.86Q2.9 8.2 2.5 7.75L2.4 7.65Q2 7.2 2.39 6.75z',
].join(' ');

export function ProneIcon(props: IconProps) {
  return <FilledIcon {...props} viewBox={STANCE_VIEWBOX} shape={proneShape} />;
}

export function StandingIcon(props: IconProps) {
  return <FilledIcon {...props} viewBox={STANCE_VIEWBOX} shape={standingShape} />;
}
