import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { shootingTypeColor } from '@/features/shooting/components/TypeChips';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';
import { translateSessionType } from '@/shared/translate';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';

export function TypeBadge({ type }: { type: ShootingSessionType }) {
  const { t } = useTranslation();
  const ground = shootingTypeColor(type, useColors());
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      style={[styles.badge, { backgroundColor: ground, color: getContrastTextColor(ground) }]}
    >
      {translateSessionType(t, type).charAt(0).toUpperCase()}
    </Text>
  );
}

const styles = StyleSheet.create({
  badge: {
    overflow: 'hidden',
    width: 32,
    borderRadius: borderRadius.full,
    lineHeight: 32,
    textAlign: 'center',
    fontWeight: typography.weights.bold,
  },
});
