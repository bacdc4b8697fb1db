import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import { formatQuantity } from '@/shared/formatNumber';
import { ActionButton } from '@/ui/components/ActionButton';
import { FilterChips } from '@/ui/components/FilterChips';
import { FormField } from '@/ui/components/FormField';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { DEFAULT_GEOMETRY } from '../model/panelGeometry';
import {
  composePanelLines,
  formatPanelDistance,
  formatPanelPace,
  type PanelReading,
  READING_ORDER,
  sanitiseOffsetInput,
} from '../model/panelReadouts';
import { formatPanelMinutesSeconds, panelTimeCandidates } from '../model/panelTimes';
import { usePanelFeed } from '../usePanelFeed';
import { PanelPreview } from './PanelPreview';
import { PanelAnswerLine } from './PanelStatus';
import type { TrackRun } from './useTrackRun';

const COUNTDOWNS = [0, 10, 30, 60, 180];

const gpsTexts = {
  acquiring: 'liveEvent.gps.acquiring',
  tracking: 'liveEvent.gps.tracking',
  denied: 'liveEvent.gps.denied',
  unavailable: 'liveEvent.gps.unavailable',
} as const;
const phaseTexts = {
  idle: 'liveEvent.phaseReady',
  countdown: 'liveEvent.phaseCountDown',
  countup: 'liveEvent.phaseCountUp',
} as const;

/** The start's countdown, then time, distance and pace: large on the phone, and on the panel. */
export function TrackMode({ run }: { run: TrackRun }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const device = useStore((state) => state.ledPanelDevice);
  const { width, height } = device?.geometry ?? DEFAULT_GEOMETRY;
  const { clock, readings, countdownSeconds, ride } = run;
  const { plan, isRunning } = clock;
  const shows = (reading: PanelReading) => readings.includes(reading);
  const needsGps = shows('distance') || shows('pace');

  const distance = formatPanelDistance(run.metres, width, height);
  const pace = formatPanelPace(ride.pace, width, height);
  const lines = composePanelLines(
    readings,
    {
      distance: distance.text,
      distanceUnit: distance.unit,
      pace,
      time: plan.phase === 'idle' ? null : panelTimeCandidates(plan.seconds),
    },
    width,
    height,
  );
  const feed = usePanelFeed<string[]>({
    owner: 'training',
    picture: isRunning && lines.length > 0 ? lines : null,
    keyOf: (shown) => shown.join('\n'),
    draw: (service, shown, geometry) => service.displayLines(shown, geometry),
  });

  const hint = (text: TextKey) => <Text style={styles.hint}>{t(text)}</Text>;
  const seconds = plan.phase === 'idle' ? countdownSeconds : plan.seconds;
  const time = device
    ? formatPanelMinutesSeconds(seconds, width, height).text
    : panelTimeCandidates(seconds)[0];
  return (
    <View style={styles.mode}>
      <Text style={styles.label}>{t('liveEvent.showOnPanel')}</Text>
      <FilterChips
        multiSelect
        wraps
        options={READING_ORDER.map((key) => ({ key, label: t(`liveEvent.reading.${key}`) }))}
        selectedKeys={readings}
        onToggle={(key) => key && run.toggleReading(key)}
      />
      {readings.length === 0 && hint('liveEvent.nothingSelected')}
      {device && run.isSlowPanel && hint('liveEvent.slowPanelHint')}
      {device && lines.length > 0 && <PanelPreview lines={lines} />}
      {device && <PanelAnswerLine answer={feed.answer === 'shown' ? null : feed.answer} />}

      {shows('time') && (
        <View>
          <Text style={styles.figure} adjustsFontSizeToFit numberOfLines={1}>
            {time}
          </Text>
          <Text style={styles.hint}>{t(phaseTexts[plan.phase])}</Text>
          {!isRunning && run.told.elapsedSeconds !== null && (
            <Text style={styles.lastRun}>
              {t('liveEvent.lastRun', { time: panelTimeCandidates(run.told.elapsedSeconds)[0] })}
            </Text>
          )}
        </View>
      )}
      {shows('distance') && (
        <Text style={styles.figure}>
          {distance.text} <Text style={styles.unit}>{t(`liveEvent.unit.${distance.unit}`)}</Text>
        </Text>
      )}
      {shows('pace') && (
        <Text style={styles.figure}>
          {pace ?? '—'} <Text style={styles.unit}>{t('liveEvent.paceUnit')}</Text>
        </Text>
      )}
      {needsGps && (
        <Text style={styles.hint}>
          {t(isRunning ? gpsTexts[ride.status] : 'liveEvent.distanceReady')}
        </Text>
      )}
      {needsGps && ride.status === 'denied' && hint('liveEvent.gpsDeniedHint')}
      {needsGps && !isRunning && hint('liveEvent.distanceHint')}
      {shows('pace') && !isRunning && hint('liveEvent.paceHint')}

      {shows('time') && !isRunning && (
        <>
          <Text style={styles.label}>{t('liveEvent.countdownLength')}</Text>
          <FilterChips
            wraps
            options={COUNTDOWNS.map((length) => ({
              key: String(length),
              label: length === 0 ? t('liveEvent.noCountdown') : formatQuantity(length, 's'),
            }))}
            selectedKey={String(countdownSeconds)}
            allowDeselect={false}
            onSelect={(length) => run.setCountdownSeconds(Number(length))}
          />
        </>
      )}
      {shows('distance') && (
        <FormField
          label={t('liveEvent.initialDistance')}
          hint={isRunning ? undefined : t('liveEvent.initialDistanceHint')}
          unit={t('liveEvent.unit.km')}
          placeholder="0"
          keyboardType="decimal-pad"
          value={run.offset}
          onChangeText={(text) => run.setOffset(sanitiseOffsetInput(text))}
        />
      )}
      <ActionButton
        label={t(isRunning ? 'liveEvent.stop' : 'liveEvent.start')}
        look={isRunning ? 'danger' : 'primary'}
        onPress={() => {
          haptics.light();
          if (isRunning) run.stop();
          else run.start();
        }}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    mode: { gap: spacing.md },
    label: { ...typography.caption, fontWeight: '600', color: colors.text },
    hint: { ...typography.caption, color: colors.textSecondary },
    lastRun: { ...typography.body, color: colors.text, fontVariant: ['tabular-nums'] },
    figure: {
      fontSize: 72,
      fontWeight: 'bold',
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    unit: { ...typography.h3, color: colors.textSecondary },
  }),
);
