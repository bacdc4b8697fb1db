import IconStar from '@tabler/icons-react-native/IconStar';
import IconStarFilled from '@tabler/icons-react-native/IconStarFilled';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { spokenChoice } from '@/ui/spokenChoice';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { ClearButton } from './ClearButton';

interface Props {
  label: string;
  /** 1..5. */
  value: number | null;
  onChange: (value: number | null) => void;
}

/** How good something was, in stars. */
export function StarChoice({ label, value, onChange }: Props) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  return (
    <View style={fieldStyles.field}>
      <Text aria-hidden style={fieldStyles.label}>
        {label}
      </Text>
      <View style={styles.row}>
        {[1, 2, 3, 4, 5].map((star) => {
          const isFilled = value !== null && star <= value;
          const Star = isFilled ? IconStarFilled : IconStar;
          return (
            <Pressable
              key={star}
              {...spokenChoice(star === value)}
              aria-label={`${label}: ${t('health.sleep.stars', { count: star })}`}
              onPress={() => {
                haptics.light();
                onChange(star);
              }}
              style={styles.star}
            >
              <Star size={28} color={isFilled ? colors.warning : colors.textSecondary} />
            </Pressable>
          );
        })}
        {value !== null && <ClearButton about={label} onPress={() => onChange(null)} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // The first star stands in line with the label.
  row: { flexDirection: 'row', alignItems: 'center', marginLeft: -8 },
  star: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 48,
    borderRadius: borderRadius.md,
  },
});
