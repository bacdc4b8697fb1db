import IconKey from '@tabler/icons-react-native/IconKey';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';

interface Props {
  /** The selected drawing has one on this frame. */
  isThere: boolean;
  disabled: boolean;
  onPress: () => void;
}

/** Fixes the selected drawing where it stands on this frame, or lets go of it. */
export function KeyframeButton({ isThere, disabled, onPress }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={t('videoAnalyzer.keyframe')}
      aria-pressed={isThere}
      disabled={disabled}
      onPress={() => {
        haptics.selection();
        onPress();
      }}
      style={[
        styles.button,
        isThere && { backgroundColor: colors.primary },
        disabled && styles.off,
      ]}
    >
      <IconKey size={22} color={isThere ? colors.textDark : '#FFFFFF'} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 44,
    borderRadius: borderRadius.md,
  },
  off: { opacity: 0.4 },
});
