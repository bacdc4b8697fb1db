import {
  type DimensionValue,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import { AnimatedView, animations } from './AnimatedView';

interface ShapeProps {
  width?: DimensionValue;
  height?: number;
  borderRadius?: number;
  style?: StyleProp<ViewStyle>;
}

/** One pulsing bar, and what every other placeholder is made of. */
export function SkeletonBase(props: ShapeProps) {
  const { width = '100%', height = 16, borderRadius: radius = borderRadius.sm, style } = props;
  const styles = useStyles();
  const size = { width, height, borderRadius: radius };
  return <AnimatedView style={[styles.shape, pulsing.pulse, size, style]} />;
}

export function SkeletonText({ lines = 1, width }: { lines?: number; width?: DimensionValue }) {
  const styles = useStyles();
  return (
    <View style={styles.lines}>
      {Array.from({ length: lines }, (_, index) => (
        <SkeletonBase
          key={index}
          width={lines > 1 && index === lines - 1 ? '60%' : width}
          height={14}
        />
      ))}
    </View>
  );
}

export function SkeletonAvatar({ size = 44 }: { size?: number }) {
  return <SkeletonBase width={size} height={size} borderRadius={size / 2} />;
}

export function SkeletonCard({ height = 80 }: { height?: number }) {
  const styles = useStyles();
  return (
    <View style={[styles.card, { height }]}>
      <SkeletonAvatar size={40} />
      <TwoBars widths={['60%', '40%']} />
    </View>
  );
}

interface ListProps {
  count?: number;
  itemHeight?: number;
  showAvatar?: boolean;
}

export function SkeletonList({ count = 5, itemHeight = 64, showAvatar = true }: ListProps) {
  const styles = useStyles();
  return (
    <View style={styles.list}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={[styles.row, { height: itemHeight }]}>
          {showAvatar && <SkeletonAvatar size={40} />}
          <TwoBars widths={['70%', '40%']} />
        </View>
      ))}
    </View>
  );
}

/** Stands for a drawn shooting target. */
export function SkeletonTarget({ size = 200 }: { size?: number }) {
  return <SkeletonAvatar size={size} />;
}

/** Another name for `SkeletonList`. */
export const SkeletonLoader = SkeletonList;

function TwoBars({ widths }: { widths: [DimensionValue, DimensionValue] }) {
  const styles = useStyles();
  return (
    <View style={styles.bars}>
      <SkeletonBase width={widths[0]} height={14} />
      <SkeletonBase width={widths[1]} height={12} />
    </View>
  );
}

const pulsing = animations.create({
  pulse: {
    animationName: { from: { opacity: 0.3 }, to: { opacity: 0.7 } },
    animationDuration: '800ms',
    animationDirection: 'alternate',
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  },
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    shape: {
      backgroundColor: colors.surfaceLight,
    },
    lines: { gap: spacing.sm },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      marginBottom: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    list: { gap: spacing.sm },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    bars: { flex: 1, gap: spacing.xs },
  }),
);
