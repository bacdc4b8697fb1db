import { useIsFocused } from '@react-navigation/native';
import IconRun from '@tabler/icons-react-native/IconRun';
import IconWalk from '@tabler/icons-react-native/IconWalk';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { Slider } from '@/ui/components/Slider';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, darkColors, spacing, typography } from '@/ui/theme/tokens';
import { ToolScreen } from '../ToolScreen';
import { useKeptAwake } from '../useKeptAwake';
import { PatternIcon } from './PatternIcon';
import { TrackingField } from './TrackingField';
import { TrackingSettingRows, type TrackingSettings } from './TrackingSettingRows';
import { patterns } from './trackingPatterns';

const defaultSettings: TrackingSettings = {
  pattern: patterns[0].key,
  ranges: patterns[0].ranges,
  showsTarget: true,
  showsLine: true,
  targetSize: 20,
  lineThickness: 2,
  targetColor: darkColors.primary,
  lineColor: darkColors.primary,
};

/** A target to follow with the eyes. */
export function TrackingTrainingScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [settings, setSettings] = useState(defaultSettings);
  const [speed, setSpeed] = useState(1);
  useKeptAwake(useIsFocused());
  const change = (changes: Partial<TrackingSettings>) => setSettings({ ...settings, ...changes });
  const written = `${formatNumber(speed, 1)}x`;

  return (
    <ToolScreen
      title={t('training.tracking')}
      settings={<TrackingSettingRows settings={settings} onChange={change} />}
    >
      <View style={styles.content}>
        <View style={styles.main}>
          <TrackingField settings={settings} speed={speed} />
          <Text style={styles.speed}>
            {t('common.labelled', { label: t('training.speed'), value: written })}
          </Text>
          <View style={styles.sliderRow}>
            <View role="img" aria-label={t('training.speedSlow')}>
              <IconWalk size={24} color={colors.textSecondary} />
            </View>
            <Slider
              label={t('training.speed')}
              minimum={0.2}
              maximum={3}
              step={0.1}
              value={speed}
              valueText={written}
              onChange={setSpeed}
            />
            <View role="img" aria-label={t('training.speedFast')}>
              <IconRun size={24} color={colors.textSecondary} />
            </View>
          </View>
        </View>
        <View style={styles.patterns}>
          {patterns.map(({ key, label, ranges }) => {
            const isChosen = key === settings.pattern;
            return (
              <Pressable
                key={key}
                {...spokenChoice(isChosen)}
                aria-label={t(label)}
                onPress={() => change({ pattern: key, ranges })}
                style={[styles.pattern, isChosen && styles.chosen]}
              >
                <PatternIcon
                  pattern={key}
                  color={isChosen ? colors.textDark : colors.textSecondary}
                />
              </Pressable>
            );
          })}
        </View>
      </View>
    </ToolScreen>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    content: { flex: 1, flexDirection: 'row', paddingLeft: spacing.md },
    main: { flex: 1 },
    speed: {
      ...typography.body,
      marginTop: spacing.sm,
      textAlign: 'center',
      color: colors.text,
    },
    sliderRow: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'center',
      gap: spacing.sm,
      width: '100%',
      maxWidth: 600,
    },
    // As high as the screen, so that all five fit sideways, too.
    patterns: {
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.sm,
      width: 60,
      marginHorizontal: spacing.xs,
    },
    pattern: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    chosen: { backgroundColor: colors.primary },
  }),
);
