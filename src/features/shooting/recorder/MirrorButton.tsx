import { useDeferredValue, useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useLedPanel } from '@/features/ledpanel/mirroring/useLedPanel';
import { useOptionalToast } from '@/ui/components/ToastProvider';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { IconPress } from './controls/IconPress';
import { useCurrentTarget } from './useRecorder';

/** Shows the current target on the LED panel, shot by shot. */
export function MirrorButton({ style }: { style: StyleProp<ViewStyle> }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isMirroring, isBehind, toggleMirroring, sendTarget } = useLedPanel();
  const { showToast } = useOptionalToast();
  // The phone's own screen comes first.
  const shots = useDeferredValue(useCurrentTarget((target) => target.shots));
  const stance = useDeferredValue(useCurrentTarget((target) => target.stance));
  useEffect(() => {
    if (isMirroring) sendTarget(shots, stance);
  }, [isMirroring, sendTarget, shots, stance]);
  useEffect(() => {
    if (isBehind) showToast('warning', t('ledPanel.targetLost'));
  }, [isBehind, showToast, t]);
  useEffect(() => {
    if (!isMirroring) return;
    return () => {
      const isLost = !useStore.getState().ledPanelConnected;
      if (isLost) showToast('error', t('ledPanel.lostWithTarget'), 6000);
    };
  }, [isMirroring, showToast, t]);
  return (
    <IconPress
      testID="recorder-mirror"
      label={t(isMirroring ? 'ledPanel.stopSendingToPanel' : 'ledPanel.sendToPanel')}
      onPress={toggleMirroring}
      style={style}
    >
      <Text style={[styles.sign, isMirroring && styles.active, isBehind && styles.behind]}>
        {isBehind ? '!' : isMirroring ? '■' : 'LED'}
      </Text>
    </IconPress>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    sign: {
      minWidth: 34,
      lineHeight: 28,
      overflow: 'hidden',
      borderRadius: borderRadius.sm,
      textAlign: 'center',
      ...typography.small,
      fontWeight: typography.weights.bold,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
    active: { fontSize: 20, color: colors.textDark, backgroundColor: colors.primary },
    behind: { backgroundColor: colors.warning },
  }),
);
