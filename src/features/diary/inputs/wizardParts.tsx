import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import type { ActivityType } from '../model/diaryActivity';

// What the steps of the diary's wizards have in common.

export function StepTitle({ title, subtitle }: { title: string; subtitle?: string }) {
  const styles = useStyles();
  return (
    <View style={styles.titles}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
    </View>
  );
}

/** What the step is about; the type's name unless there is a better one. */
export function StepActivity({ type, text }: { type: ActivityType; text?: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.activity}>
      <ActivityTypeBadge type={type} size={32} />
      <Text style={styles.activityName}>{text ?? t(`diary.activityTypes.${type}`)}</Text>
    </View>
  );
}

interface ActionsProps {
  onBack: () => void;
  label: string;
  onPress: () => void;
  isBusy?: boolean;
  testID?: string;
}

/** The ways on and back, at the lower edge for the thumb. */
export function StepActions({ onBack, ...main }: ActionsProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const goBack = () => {
    haptics.light();
    onBack();
  };
  return (
    <View style={styles.actions}>
      <View style={styles.back}>
        <ActionButton
          look="plain"
          label={t('common.goBack')}
          disabled={main.isBusy}
          onPress={goBack}
        />
      </View>
      <View style={styles.main}>
        <ActionButton {...main} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    titles: { gap: spacing.xs },
    title: { ...typography.h3, textAlign: 'center', color: colors.text },
    subtitle: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    activity: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    activityName: {
      ...typography.body,
      flexShrink: 1,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    actions: { flexDirection: 'row', gap: spacing.sm },
    back: { flex: 1 },
    main: { flex: 2 },
  }),
);
