import { useIsFocused } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { getPointsPerMM } from '@/platform/pointsPerMM';
import { formatNumber } from '@/shared/formatNumber';
import { logger } from '@/shared/logger';
import { Slider } from '@/ui/components/Slider';
import { haptics } from '@/ui/haptics';
import { useMeasuredSize } from '@/ui/hooks/useMeasuredSize';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ToolScreen } from '../ToolScreen';
import { useKeptAwake } from '../useKeptAwake';
import { DryFiringSettingRows, type DryFiringSettings } from './DryFiringSettingRows';
import {
  circleCentre,
  FALLBACK_POINTS_PER_MM,
  PLATE_HEIGHT_MM,
  PLATE_LAYOUT,
  PLATE_WIDTH_MM,
  plateScale,
  viewingDistance,
  wholePlateDistance,
} from './plate';
import { Target } from './Target';
import { useMetronome } from './useMetronome';

const defaultSettings: DryFiringSettings = {
  metronome: { isOn: false, interval: 3, vibrates: true },
  blurLevel: 0,
  contrastLevel: 4,
};

/** Aim and trigger without ammunition: a plate that looks as large as the real one does from the mat. */
export function DryFiringScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const pointsPerMM = readPointsPerMM();
  const { size: room, onLayout } = useMeasuredSize();
  /** Null until it is known how much room there is. Turning the device leaves it as it is. */
  const [chosenDistance, setDistance] = useState<number | null>(null);
  if (room && chosenDistance === null) setDistance(wholePlateDistance(room.width, pointsPerMM));
  const distance = chosenDistance ?? viewingDistance.minimum;
  const [hits, setHits] = useState(() => Array<boolean>(PLATE_LAYOUT.circleCount).fill(false));
  const [settings, setSettings] = useState(defaultSettings);
  useMetronome(settings.metronome);
  useKeptAwake(useIsFocused());

  const turnFlap = useCallback((index: number) => {
    haptics.medium();
    setHits((held) => held.map((isHit, place) => (place === index ? !isHit : isHit)));
  }, []);
  const scale = plateScale(distance, pointsPerMM);
  const metres = (value: number, decimals?: number) => `${formatNumber(value, decimals)} m`;
  const written = metres(distance, 2);

  return (
    <ToolScreen
      title={t('training.dryFiring')}
      settings={
        <DryFiringSettingRows
          settings={settings}
          onChange={(changes) => setSettings({ ...settings, ...changes })}
        />
      }
    >
      <View onLayout={onLayout} style={styles.range}>
        <View
          style={[styles.plate, { width: PLATE_WIDTH_MM * scale, height: PLATE_HEIGHT_MM * scale }]}
        >
          <View style={styles.board} />
          {hits.map((isHit, index) => {
            const { x, y } = circleCentre(index);
            return (
              <Target
                key={index}
                index={index}
                cx={x}
                cy={y}
                radius={PLATE_LAYOUT.circleDiameter / 2}
                isHit={isHit}
                onPress={turnFlap}
                scale={scale}
                blurLevel={settings.blurLevel}
                contrastLevel={settings.contrastLevel}
              />
            );
          })}
        </View>
      </View>
      <View style={styles.bar}>
        <Text style={styles.distance}>
          {t('common.labelled', { label: t('training.distance'), value: written })}
        </Text>
        <View style={styles.sliderRow}>
          <Text style={styles.end}>{metres(viewingDistance.minimum)}</Text>
          <Slider
            label={t('training.distance')}
            {...viewingDistance}
            value={distance}
            valueText={written}
            onChange={setDistance}
          />
          <Text style={styles.end}>{metres(viewingDistance.maximum)}</Text>
        </View>
      </View>
    </ToolScreen>
  );
}

function readPointsPerMM(): number {
  try {
    const known = getPointsPerMM();
    return known === 'missing' ? FALLBACK_POINTS_PER_MM : known;
  } catch (error) {
    logger.warn('[DryFiringScreen] Failed to get native points per mm, using fallback', error);
    return FALLBACK_POINTS_PER_MM;
  }
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // From near, the plate is wider than a phone: its size is true, and the middle stays in view.
    range: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
    plate: { flexShrink: 0 },
    board: {
      ...StyleSheet.absoluteFill,
      margin: 1,
      borderWidth: 1,
      borderColor: '#333',
      backgroundColor: '#fff',
    },
    bar: {
      alignSelf: 'center',
      width: '100%',
      maxWidth: 600,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
    },
    distance: { ...typography.body, textAlign: 'center', color: colors.text },
    sliderRow: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    end: { ...typography.caption, color: colors.textSecondary },
  }),
);
