import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { FilterChips } from '@/ui/components/FilterChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { type Palette, typography } from '@/ui/theme/tokens';
import type { ShootingSessionType } from '../model/shootingSession';

interface Props {
  /** Null is all of them. */
  type: ShootingSessionType | null;
  onChange: (type: ShootingSessionType | null) => void;
}

export const SHOOTING_TYPES: ShootingSessionType[] = ['training', 'zeroing', 'race'];

/** The same wherever shootings are drawn. */
export function shootingTypeColor(
  type: ShootingSessionType,
  colors: Pick<Palette, 'primary' | 'warning' | 'error'>,
): string {
  if (type === 'race') return colors.error;
  return type === 'zeroing' ? colors.warning : colors.primary;
}

/** Narrows a list of shootings down to one type. */
export function TypeChips({ type, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View>
      <Text style={styles.label}>{t('shooting.filterByType')}</Text>
      <FilterChips
        about={t('shooting.filterByType')}
        options={[
          { key: null, label: t('common.all') },
          ...SHOOTING_TYPES.map((key) => ({
            key,
            label: t(`shooting.types.${key}`),
            color: shootingTypeColor(key, colors),
          })),
        ]}
        selectedKey={type}
        onSelect={onChange}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ label: { ...typography.label, color: colors.textSecondary } }),
);
