import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { keepAwake } from '@/platform/keepAwake';
import { ActionButton } from '@/ui/components/ActionButton';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { CLOCK_STYLE_COUNT } from '../model/iPixelProtocol';
import { usePanelFeed } from '../usePanelFeed';
import { PanelAnswerLine } from './PanelStatus';

/** The panel's own clock, for which it needs nobody. */
export function ClockMode({ face, onChange }: { face: number; onChange: (face: number) => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const device = useStore((state) => state.ledPanelDevice);
  const hasClock = device !== null && device.protocol !== 'iledcolor';
  const { answer, showAgain } = usePanelFeed<number>({
    owner: 'clock',
    picture: hasClock ? face : null,
    keyOf: String,
    draw: (service, style) => service.showClock(true, style),
  });
  useEffect(() => (device ? keepAwake() : undefined), [device]);

  return (
    <View style={styles.mode}>
      <Text style={styles.hint}>
        {t(device && !hasClock ? 'ledPanel.noClock' : 'liveEvent.clockHint')}
      </Text>
      <ActionButton
        label={t('liveEvent.resendClock')}
        disabled={!hasClock}
        onPress={() => {
          haptics.light();
          showAgain();
        }}
      />
      <ActionButton
        label={t('liveEvent.clockFace', { style: face })}
        look="plain"
        disabled={!hasClock}
        onPress={() => {
          haptics.light();
          onChange((face + 1) % CLOCK_STYLE_COUNT);
        }}
      />
      <PanelAnswerLine answer={answer} />
      <Text style={styles.hint}>{t('liveEvent.clockFaceHint')}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    mode: { gap: spacing.md },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);
