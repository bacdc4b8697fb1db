import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { formatDate, formatTimeOfDay } from '@/shared/dateFormat';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { usePart } from '@/ui/hooks/usePart';
import { useToday } from '@/ui/hooks/useToday';
import { EditIcon, FilterIcon } from '@/ui/icons/actionIcons';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { IconPress } from './controls/IconPress';
import { SaveIndicator } from './SaveIndicator';
import { useCurrentTarget, useIsReadOnly, useRecorder, useRecorderOptions } from './useRecorder';

interface Props {
  /** Not while two athletes are recorded side by side: each pane has its own targets then. */
  canEdit: boolean;
  onBack: () => void;
  onEdit: () => void;
  onSettings: () => void;
}

export function RecorderHeader({ canEdit, onBack, onEdit, onSettings }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const recorder = useRecorder();
  const isReadOnly = useIsReadOnly();
  const isSyncing = useRecorderOptions((options) => options.isSyncing);
  const isPanelConnected = useStore((state) => state.ledPanelConnected);
  const panel = usePart('RecorderHeader', isPanelConnected, loadMirrorButton);
  useCoverLastPress(isPanelConnected);
  const iconSize = isTablet ? 24 : 20;
  const buttonStyle = [styles.button, isTablet && styles.tabletButton];
  const button = (
    testID: string,
    label: string,
    onPress: () => void,
    icon: ReactNode,
    disabled = false,
  ) => (
    <IconPress
      testID={testID}
      label={label}
      disabled={disabled}
      onPress={onPress}
      style={buttonStyle}
    >
      {icon}
    </IconPress>
  );
  return (
    <View style={styles.header}>
      <IconPress
        testID="recorder-back"
        label={t('common.back')}
        onPress={onBack}
        style={[styles.back, isTablet && styles.tabletBack]}
      >
        <Text style={[styles.arrow, isTablet && styles.tabletArrow]}>←</Text>
      </IconPress>
      <View style={styles.titles}>
        <Text
          role="heading"
          numberOfLines={1}
          style={[styles.title, isTablet && styles.tabletTitle]}
        >
          {t('shooting.shooting')}
        </Text>
        <TargetTime />
      </View>
      {!isReadOnly && canEdit && <SaveIndicator />}
      {!isReadOnly &&
        canEdit &&
        button(
          'recorder-edit',
          t('shooting.editShooting'),
          onEdit,
          <EditIcon size={iconSize} color={colors.text} />,
        )}
      {canEdit &&
        button(
          'recorder-sync',
          t('sync.syncNow'),
          () => void recorder.syncAndReloadTargets(),
          isSyncing ? (
            <ActivityIndicator size="small" color={colors.textAccent} />
          ) : (
            <RefreshIcon size={iconSize} color={colors.text} />
          ),
          isSyncing,
        )}
      {button(
        'recorder-settings',
        t('shooting.displaySettings'),
        onSettings,
        <FilterIcon size={isTablet ? 26 : 22} color={colors.text} />,
      )}
      {isPanelConnected && canEdit && (
        <View style={buttonStyle}>{panel && <panel.MirrorButton style={buttonStyle} />}</View>
      )}
    </View>
  );
}

const loadMirrorButton = () => import('./MirrorButton');

/** With the day when it isn't today's: what is tapped now belongs to that day. */
function TargetTime() {
  const styles = useStyles();
  const today = useToday();
  const time = useCurrentTarget((target) => target.time);
  const date = useCurrentTarget((target) => target.date ?? today);
  return date === today ? (
    <Text style={styles.time}>{formatTimeOfDay(time)}</Text>
  ) : (
    <Text numberOfLines={1} style={[styles.time, styles.otherDay]}>
      {`${formatDate(date)} · ${formatTimeOfDay(time)}`}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingRight: 4 },
    back: { width: 48, minHeight: 44 },
    tabletBack: { width: 56, minHeight: 52 },
    arrow: { fontSize: 22, color: colors.text },
    tabletArrow: { fontSize: 28 },
    titles: { flex: 1, alignItems: 'center' },
    title: { fontSize: 16, fontWeight: typography.weights.semibold, color: colors.text },
    tabletTitle: { fontSize: 22 },
    time: { fontSize: 12, fontVariant: ['tabular-nums'], color: colors.textSecondary },
    otherDay: {
      paddingHorizontal: 6,
      borderRadius: borderRadius.sm,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
      backgroundColor: colors.warning,
    },
    button: { width: 44, height: 44 },
    tabletButton: { width: 52, height: 52 },
  }),
);
