import IconFileExport from '@tabler/icons-react-native/IconFileExport';
import IconFileTypeCsv from '@tabler/icons-react-native/IconFileTypeCsv';
import IconFileTypePdf from '@tabler/icons-react-native/IconFileTypePdf';
import IconFileTypeXls from '@tabler/icons-react-native/IconFileTypeXls';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { network } from '@/platform/network';
import { exportStopwatch } from '@/server/documents/exportStopwatch';
import { showDialog } from '@/shared/dialogs';
import { writeExactDuration } from '@/shared/writeDuration';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Stopwatch } from './model/stopwatch';
import type { ExportFormat } from './model/stopwatchExport';
import { lapFigures } from './model/stopwatchState';
import { SessionSummary } from './SessionSummary';

interface Props {
  visible: boolean;
  stopwatch: Stopwatch;
  onClose: () => void;
}

const formats = [
  { key: 'csv', Icon: IconFileTypeCsv, label: 'formatCSV', description: 'formatCSVDesc' },
  { key: 'xlsx', Icon: IconFileTypeXls, label: 'formatXLSX', description: 'formatXLSXDesc' },
  { key: 'pdf', Icon: IconFileTypePdf, label: 'formatPDF', description: 'formatPDFDesc' },
] as const;

export function ExportModal({ visible, stopwatch, onClose }: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isBusy, run } = useOneAtATime();
  const [chosen, setChosen] = useState<ExportFormat>('csv');

  const start = (format: ExportFormat) =>
    run('[ExportModal] Export error', 'stopwatch.exportFailed', async () => {
      setChosen(format);
      const { laps } = stopwatch.getState();
      if (laps.length === 0) return showDialog({ title: t('stopwatch.noLapsToExport') });
      if (!(await network.isConnected())) {
        return showDialog({ title: t('stopwatch.exportOffline') });
      }
      const { bestLapMs, worstLapMs, averageLapMs } = lapFigures(laps);
      const session = {
        laps,
        elapsed_ms: stopwatch.elapsedMs,
        best_lap_ms: bestLapMs,
        worst_lap_ms: worstLapMs,
        average_lap_ms: averageLapMs,
      };
      const { error } = await exportStopwatch(session, format);
      if (error) showDialog({ title: t('stopwatch.exportFailed'), message: error });
      else onClose();
    });

  return (
    <FormModal
      narrow
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('stopwatch.exportTitle')}
      icon={<IconFileExport color={colors.textAccent} />}
    >
      <SessionSummary
        stopwatch={stopwatch}
        formatTime={(ms) => writeExactDuration(ms, i18n.language)}
        lapsLabel={t('stopwatch.summaryLaps')}
      />
      <Text style={styles.heading}>{t('stopwatch.selectFormat')}</Text>
      <View style={styles.formats}>
        {formats.map(({ key, Icon, label, description }) => (
          <Pressable
            key={key}
            role="button"
            aria-label={t(`stopwatch.${label}`)}
            aria-busy={isBusy && key === chosen}
            disabled={isBusy}
            onPress={() => void start(key)}
            style={[styles.format, isBusy && styles.busy]}
          >
            {isBusy && key === chosen ? (
              <ActivityIndicator color={colors.textAccent} />
            ) : (
              <>
                <Icon size={28} color={colors.textAccent} />
                <Text style={styles.label}>{t(`stopwatch.${label}`)}</Text>
                <Text style={styles.description}>{t(`stopwatch.${description}`)}</Text>
              </>
            )}
          </Pressable>
        ))}
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    heading: { marginBottom: spacing.sm, ...typography.caption, color: colors.textSecondary },
    formats: { flexDirection: 'row', gap: spacing.sm },
    format: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 104,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    busy: { opacity: 0.6 },
    label: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    description: { ...typography.small, color: colors.textSecondary },
  }),
);
