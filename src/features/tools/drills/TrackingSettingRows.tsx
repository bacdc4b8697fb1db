import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { Setting, SliderSetting, ToggleSetting } from '@/ui/components/Setting';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, darkColors } from '@/ui/theme/tokens';
import type { Pattern } from './trackingPatterns';

export interface TrackingSettings {
  pattern: Pattern;
  /** In percent. */
  ranges: { x: number; y: number };
  /** At least one of the two is shown. */
  showsTarget: boolean;
  showsLine: boolean;
  /** The radius, in points. */
  targetSize: number;
  lineThickness: number;
  targetColor: string;
  lineColor: string;
}

interface Props {
  settings: TrackingSettings;
  onChange: (changes: Partial<TrackingSettings>) => void;
}

const swatches = [
  { color: darkColors.primary, label: 'training.colorYellow' },
  { color: '#FFFFFF', label: 'training.colorWhite' },
  { color: '#FF4444', label: 'training.colorRed' },
  { color: '#00DDDD', label: 'training.colorCyan' },
  { color: '#44FF44', label: 'training.colorGreen' },
] as const;

export function TrackingSettingRows({ settings, onChange }: Props) {
  const { t } = useTranslation();
  const { pattern, ranges, showsTarget, showsLine, targetSize, lineThickness } = settings;
  const inPoints = (value: number) => `${value} px`;
  const range = (axis: 'x' | 'y') => (
    <SliderSetting
      title={t(axis === 'x' ? 'training.amplitudeX' : 'training.amplitudeY')}
      minimum={0}
      maximum={100}
      step={5}
      value={ranges[axis]}
      valueText={formatPercent(ranges[axis])}
      onChange={(value) => onChange({ ranges: { ...ranges, [axis]: value } })}
    />
  );
  return (
    <>
      <ToggleSetting
        title={t('training.showTarget')}
        value={showsTarget}
        onToggle={() => onChange({ showsTarget: !showsTarget || !showsLine })}
      />
      {showsTarget && (
        <SliderSetting
          title={t('training.targetSize')}
          minimum={10}
          maximum={50}
          step={5}
          value={targetSize}
          valueText={inPoints(targetSize)}
          onChange={(value) => onChange({ targetSize: value })}
        />
      )}
      <ToggleSetting
        title={t('training.showLine')}
        value={showsLine}
        onToggle={() => onChange({ showsLine: !showsLine || !showsTarget })}
      />
      {showsLine && (
        <SliderSetting
          title={t('training.lineThickness')}
          minimum={1}
          maximum={8}
          step={1}
          value={lineThickness}
          valueText={inPoints(lineThickness)}
          onChange={(value) => onChange({ lineThickness: value })}
        />
      )}
      {pattern !== 'linear' && range('x')}
      {pattern !== 'horizontalLinear' && range('y')}
      {showsTarget && (
        <Swatches
          title={t('training.targetColor')}
          chosen={settings.targetColor}
          onChoose={(targetColor) => onChange({ targetColor })}
        />
      )}
      {showsLine && (
        <Swatches
          title={t('training.lineColor')}
          chosen={settings.lineColor}
          onChoose={(lineColor) => onChange({ lineColor })}
        />
      )}
    </>
  );
}

interface SwatchesProps {
  title: string;
  chosen: string;
  onChoose: (color: string) => void;
}

function Swatches({ title, chosen, onChoose }: SwatchesProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Setting title={title}>
      <View style={styles.swatches}>
        {swatches.map(({ color, label }) => (
          <Pressable
            key={color}
            {...spokenChoice(color === chosen)}
            aria-label={t('common.labelled', { label: title, value: t(label) })}
            onPress={() => onChoose(color)}
            style={styles.reach}
          >
            <View style={[styles.ring, color === chosen && styles.chosen]}>
              <View style={[styles.swatch, { backgroundColor: color }]} />
            </View>
          </Pressable>
        ))}
      </View>
    </Setting>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    swatches: { flexDirection: 'row', marginHorizontal: -6 },
    reach: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 48,
      height: 48,
      borderRadius: borderRadius.full,
    },
    ring: {
      padding: 2,
      borderWidth: 2,
      borderRadius: borderRadius.full,
      borderColor: 'transparent',
    },
    chosen: { borderColor: colors.text },
    swatch: {
      width: 28,
      height: 28,
      borderWidth: 1,
      borderRadius: borderRadius.full,
      borderColor: colors.border,
    },
  }),
);
