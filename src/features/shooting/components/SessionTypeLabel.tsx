import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { translateSessionType } from '@/shared/translate';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';
import type { ShootingSessionType } from '../model/shootingSession';
import { shootingTypeColor } from './TypeChips';

export function SessionTypeLabel({ type }: { type: ShootingSessionType }) {
  const { t } = useTranslation();
  const ground = shootingTypeColor(type, useColors());
  return (
    <Text style={[styles.label, { backgroundColor: ground, color: getContrastTextColor(ground) }]}>
      {translateSessionType(t, type)}
    </Text>
  );
}

const styles = StyleSheet.create({
  label: {
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: borderRadius.sm,
    textTransform: 'uppercase',
    fontSize: 11,
    fontWeight: typography.weights.bold,
  },
});
