import { StyleSheet, View } from 'react-native';
import { FilledIcon } from '@/ui/icons/IconFrame';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import type { ActivityType } from '../model/diaryActivity';
import { ACTIVITY_ICON_PATHS, ACTIVITY_ICON_VIEWBOX } from './iconPaths';
import { getActivityTypeColor } from './typeColors';

interface Props {
  /** One that only a newer app knows looks like "other". */
  type?: ActivityType | null;
  size?: number;
  color?: string;
}

export function ActivityTypeIcon({ type, size = 20, color }: Props) {
  const colors = useColors();
  const shape = ACTIVITY_ICON_PATHS[type ?? 'other'] ?? ACTIVITY_ICON_PATHS.other;
  return (
    <FilledIcon
      color={color ?? colors.text}
      size={size}
      viewBox={ACTIVITY_ICON_VIEWBOX}
      shape={shape}
    />
  );
}

/** The icon, dark on a disc of the type's colour. */
export function ActivityTypeBadge({ type, size = 28 }: { type: ActivityType; size?: number }) {
  const colors = useColors();
  const disc = { width: size, height: size, backgroundColor: getActivityTypeColor(type, colors) };
  return (
    <View style={[styles.disc, disc]}>
      <ActivityTypeIcon type={type} size={Math.round(size * 0.6)} color={colors.textDark} />
    </View>
  );
}

const styles = StyleSheet.create({
  disc: {
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.full,
  },
});
