import IconBulb from '@tabler/icons-react-native/IconBulb';
import type { ReactElement } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useAreRecordsArriving } from '@/data/store/selectors';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { AnimatedView, animations } from './AnimatedView';
import { CardStrip } from './CardStrip';
import { Pressable } from './Pressable';

interface Props {
  title: string;
  description?: string;
  /** An icon, or a character drawn as large as one. */
  icon?: ReactElement | string;
  tip?: string;
  /** The button needs both. */
  actionLabel?: string;
  onAction?: () => void;
}

/** Fills a list or screen that has nothing to show. */
export function EmptyState({ title, description, icon, tip, actionLabel, onAction }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const arriving = useAreRecordsArriving() ? t('sync.arriving') : null;
  return (
    <AnimatedView
      {...spokenAlert}
      aria-label={[title, description, arriving].filter(Boolean).join('. ')}
      style={[styles.block, appearing.fadeIn]}
    >
      {icon ? (
        <View aria-hidden style={styles.icon}>
          {typeof icon === 'string' ? <Text style={styles.character}>{icon}</Text> : icon}
        </View>
      ) : null}
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {description ? <Text style={styles.description}>{description}</Text> : null}
      {arriving ? <Text style={[styles.description, styles.arriving]}>{arriving}</Text> : null}
      {tip ? <Tip text={tip} /> : null}
      {actionLabel && onAction ? (
        <Pressable
          role="button"
          accessibilityHint={t('spoken.doubleTapTo', { action: actionLabel.toLowerCase() })}
          onPress={onAction}
          style={styles.action}
        >
          <Text style={styles.actionLabel}>{actionLabel}</Text>
        </Pressable>
      ) : null}
    </AnimatedView>
  );
}

function Tip({ text }: { text: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View
      accessible
      role="note"
      aria-label={t('common.labelled', { label: t('spoken.tip'), value: text })}
      style={styles.tip}
    >
      <CardStrip color={colors.primary} />
      <IconBulb size={16} color={colors.textAccent} />
      <Text style={styles.tipText}>{text}</Text>
    </View>
  );
}

const appearing = animations.create({
  fadeIn: {
    animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
    animationDuration: '300ms',
  },
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: spacing.xl },
    icon: { marginBottom: spacing.lg, opacity: 0.5 },
    character: { fontSize: 64, color: colors.textSecondary },
    title: {
      ...typography.h3,
      marginBottom: spacing.sm,
      textAlign: 'center',
      color: colors.text,
    },
    description: {
      ...typography.caption,
      maxWidth: 280,
      marginBottom: spacing.md,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    arriving: { color: colors.textWarning },
    tip: {
      flexDirection: 'row',
      gap: spacing.sm,
      maxWidth: 300,
      marginBottom: spacing.lg,
      padding: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.primary}15`,
    },
    tipText: { flexShrink: 1, fontSize: 13, lineHeight: 18, color: colors.text },
    action: {
      marginTop: spacing.sm,
      paddingHorizontal: spacing.lg,
      paddingVertical: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.primary,
    },
    actionLabel: {
      ...typography.body,
      textAlign: 'center',
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
  }),
);
