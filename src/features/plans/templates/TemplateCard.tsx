import IconCopy from '@tabler/icons-react-native/IconCopy';
import IconLock from '@tabler/icons-react-native/IconLock';
import IconWorld from '@tabler/icons-react-native/IconWorld';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { TintedBadge } from '@/ui/components/TintedBadge';
import { ListIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { PLAN_TYPE_COLORS } from '../model/planTypeColors';
import type { TemplateEntry } from './listedTemplates';

interface Props {
  template: TemplateEntry;
  onChoose: (template: TemplateEntry) => void;
}

/** A plan to begin with. The whole card is its button. */
export function TemplateCard({ template, onChoose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { name, description, type, duration_weeks, isBuiltIn, is_public } = template;
  const color = PLAN_TYPE_COLORS[type] ?? colors.textSecondary;
  const action = t(
    isBuiltIn ? 'trainingPlans.templates.useTemplate' : 'trainingPlans.assign.assignToAthlete',
  );
  const Sign = is_public ? IconWorld : IconLock;
  return (
    <Pressable
      role="button"
      aria-label={`${action}: ${name}, ${t('trainingPlans.weekCount', { count: duration_weeks })}`}
      onPress={() => onChoose(template)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.top}>
        <TintedBadge
          text={t(`trainingPlans.types.${type}`, { defaultValue: type })}
          color={color}
        />
        <View style={styles.origin}>
          <Sign size={16} color={isBuiltIn ? colors.success : colors.textSecondary} />
          {isBuiltIn && <Text style={styles.builtIn}>{t('trainingPlans.templates.builtIn')}</Text>}
        </View>
      </View>
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      {description ? (
        <Text numberOfLines={2} style={styles.detail}>
          {description}
        </Text>
      ) : null}
      <View style={styles.line}>
        <ListIcon size={16} color={colors.textSecondary} />
        <Text style={styles.detail}>{t('trainingPlans.weekCount', { count: duration_weeks })}</Text>
      </View>
      <View style={styles.action}>
        <IconCopy size={18} color={colors.textAccent} />
        <Text style={styles.actionText}>{action}</Text>
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flex: 1,
      gap: spacing.sm,
      marginBottom: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    origin: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    builtIn: { ...typography.caption, color: colors.textSuccess },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { flexShrink: 1, ...typography.caption, color: colors.textSecondary },
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    // At the foot of the card, however short the text above it.
    action: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.sm,
      marginTop: 'auto',
      paddingTop: 12,
      borderTopWidth: 1,
      borderColor: colors.border,
    },
    actionText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);
