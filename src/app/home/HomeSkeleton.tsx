import { StyleSheet, View } from 'react-native';
import { useContentColumn } from '@/ui/components/RefreshableList';
import { SkeletonCard, SkeletonList } from '@/ui/components/Skeletons';
import { spacing } from '@/ui/theme/tokens';

/** Stands for the home screen until the first sync has brought a new device its squad. */
export function HomeSkeleton() {
  const column = useContentColumn();
  return (
    <View aria-busy style={[column, styles.gap]}>
      <SkeletonCard height={100} />
      <SkeletonCard height={80} />
      <SkeletonList count={3} itemHeight={56} showAvatar={false} />
    </View>
  );
}

const styles = StyleSheet.create({ gap: { gap: spacing.sm } });
