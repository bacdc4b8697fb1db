import IconStar from '@tabler/icons-react-native/IconStar';
import IconStarFilled from '@tabler/icons-react-native/IconStarFilled';
import { StyleSheet, View } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props {
  /** 1..5. */
  value: number | null | undefined;
  size?: number;
  /** What is rated, and how. */
  accessibilityLabel?: string;
}

export function StarRating({ value, size = 12, accessibilityLabel }: Props) {
  const colors = useColors();
  if (value == null) return null;
  return (
    <View
      accessible
      role="img"
      aria-label={accessibilityLabel ?? `${value}/5`}
      style={styles.stars}
    >
      {[1, 2, 3, 4, 5].map((star) =>
        star <= value ? (
          <IconStarFilled key={star} size={size} color={colors.warning} />
        ) : (
          <IconStar key={star} size={size} color={colors.textSecondary} />
        ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({ stars: { flexDirection: 'row', gap: 1 } });
