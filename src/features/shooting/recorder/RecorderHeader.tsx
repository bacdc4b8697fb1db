import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { EditIcon, FilterIcon } from '@/ui/icons/actionIcons';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, successFill, typography } from '@/ui/theme/tokens';
import { askToRetrySave } from './commands';
import { IconPress } from './controls/IconPress';
import type { SaveState } from './engine/TargetBook';
import {
  useBookState,
  useCurrentTarget,
  useIsReadOnly,
  useRecorder,
  useRecorderOptions,
} from './useRecorder';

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
  const iconSize = isTablet ? 24 : 20;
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
      style={[styles.button, isTablet && styles.tabletButton]}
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
      {!isReadOnly && <SaveIndicator />}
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
    </View>
  );
}

function TargetTime() {
  const styles = useStyles();
  return <Text style={styles.time}>{useCurrentTarget((target) => target.time)}</Text>;
}

const signs = { saving: '↻', saved: '✓', error: '!' } as const;
const labels = {
  saving: 'common.saving',
  saved: 'common.saved',
  error: 'shooting.saveFailed',
} as const satisfies Record<Exclude<SaveState, 'idle'>, string>;

/** What it calls saved lies on the device. */
function SaveIndicator() {
  const { t } = useTranslation();
  const styles = useStyles();
  const recorder = useRecorder();
  const saveState = useBookState((state) => state.saveState);
  if (saveState === 'idle') return null;
  return (
    <IconPress
      testID="recorder-save-state"
      label={t(labels[saveState])}
      disabled={saveState !== 'error'}
      onPress={() => askToRetrySave(recorder)}
      style={styles.saveArea}
    >
      <View style={[styles.save, styles[saveState]]}>
        <Text allowFontScaling={false} style={styles.sign}>
          {signs[saveState]}
        </Text>
      </View>
    </IconPress>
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
    button: { width: 44, height: 44 },
    tabletButton: { width: 52, height: 52 },
    saveArea: { width: 36, height: 44 },
    save: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 18,
      height: 18,
      borderRadius: borderRadius.full,
    },
    saving: { backgroundColor: colors.warning },
    saved: { backgroundColor: successFill },
    error: { backgroundColor: colors.error },
    sign: { fontSize: 10, fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);
