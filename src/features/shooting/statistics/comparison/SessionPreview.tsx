import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatRelativeDate } from '@/shared/dateFormat';
import { confirm } from '@/shared/dialogs';
import { translateSessionType } from '@/shared/translate';
import { Pressable } from '@/ui/components/Pressable';

import { haptics } from '@/ui/haptics';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';
import { accuracyText } from '../../accuracyText';
import { MiniTarget } from '../../components/MiniTarget';
import { shootingTypeColor } from '../../components/TypeChips';
import { stanceSessionTotals } from '../../model/sessionStance';
import type { Shooting } from '../../model/stats/athleteStats';

interface Props {
  item: Shooting;
  onPress: () => void;
  /** Once the user has agreed. */
  onRemove: () => void;
}

/** One of several sessions that stand side by side. */
export function SessionPreview({ item: { session, shots }, onPress, onRemove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const type = translateSessionType(t, session.type);
  const ground = shootingTypeColor(session.type, colors);
  const accuracy = accuracyText(stanceSessionTotals(session, shots, 'both'));
  const date = formatRelativeDate(session.session_date);
  const askToRemove = async () => {
    haptics.warning();
    const isSure = await confirm({
      title: t('shooting.removeFromComparison'),
      message: t('shooting.removeFromComparisonConfirm'),
      confirmText: t('common.remove'),
      isDestructive: true,
    });
    if (isSure) onRemove();
  };
  return (
    <View style={styles.preview}>
      <Pressable
        role="button"
        aria-label={`${t('spoken.session', { type })}, ${t('spoken.accuracy', { percent: accuracy })}`}
        accessibilityHint={t('shooting.longPressToRemove')}
        onPress={() => {
          haptics.light();
          onPress();
        }}
        onLongPress={() => void askToRemove()}
        style={({ pressed }) => [styles.session, pressed && styles.pressed]}
      >
        <MiniTarget shots={shots} size={isTablet ? 80 : 60} />
        <View style={styles.line}>
          <Text
            allowFontScaling={false}
            style={[styles.badge, { backgroundColor: ground, color: getContrastTextColor(ground) }]}
          >
            {type.charAt(0)}
          </Text>
          <Text style={styles.accuracy}>{accuracy}</Text>
        </View>
        <Text numberOfLines={1} style={styles.date}>
          {date}
        </Text>
      </Pressable>
      <Pressable
        role="button"
        aria-label={t('common.labelled', { label: t('common.remove'), value: `${type}, ${date}` })}
        onPress={() => void askToRemove()}
        style={styles.remove}
      >
        <CloseIcon size={18} color={colors.textSecondary} />
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    preview: { width: 104, borderRadius: borderRadius.md, backgroundColor: colors.background },
    session: { alignItems: 'center', gap: 4, paddingTop: 12, paddingHorizontal: 4 },
    pressed: { opacity: 0.7 },
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    badge: {
      overflow: 'hidden',
      width: 20,
      borderRadius: borderRadius.full,
      lineHeight: 20,
      textAlign: 'center',
      fontSize: 11,
      fontWeight: typography.weights.bold,
    },
    accuracy: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
    date: { ...typography.small, color: colors.textSecondary },
    remove: { alignItems: 'center', justifyContent: 'center', height: 44 },
  }),
);
