import IconDots from '@tabler/icons-react-native/IconDots';
import IconScissors from '@tabler/icons-react-native/IconScissors';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronLeftIcon, UndoIcon } from '@/ui/icons/arrowIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { fading } from '../viewer/fading';
import { HEADER_HEIGHT, useFilmInsets } from '../viewer/useFilmInsets';

interface Props {
  title: string;
  isShown: boolean;
  isTrimming: boolean;
  onBack: () => void;
  onRename: () => void;
  onTrim: () => void;
  /** Without it there is nothing to take back. */
  onUndo?: () => void;
  onOptions: () => void;
  /** Below it, and there also while it is hidden. */
  children?: ReactNode;
}

/** Lies on the film, and comes and goes with the other controls. */
export function FilmHeader(props: Props) {
  const { title, isShown, isTrimming, onBack, onRename, onTrim, onUndo, onOptions } = props;
  const { t } = useTranslation();
  const insets = useFilmInsets();
  return (
    <View style={[styles.place, { top: insets.top, left: insets.left, right: insets.right }]}>
      <View style={[styles.header, fading(isShown)]}>
        <FilmButton Icon={ChevronLeftIcon} label={t('common.back')} onPress={onBack} />
        <View role="heading" style={styles.heading}>
          <Pressable
            role="button"
            aria-label={`${title}, ${t('videoAnalyzer.rename')}`}
            onPress={onRename}
            style={styles.title}
          >
            <Text numberOfLines={1} style={styles.name}>
              {title}
            </Text>
          </Pressable>
        </View>
        <FilmButton
          Icon={IconScissors}
          label={t('videoAnalyzer.trim')}
          isOn={isTrimming}
          onPress={onTrim}
        />
        {!isTrimming && (
          <FilmButton Icon={UndoIcon} label={t('videoAnalyzer.undo')} onPress={onUndo} />
        )}
        <FilmButton Icon={IconDots} label={t('videoAnalyzer.clipOptions')} onPress={onOptions} />
      </View>
      {props.children}
    </View>
  );
}

interface ButtonProps {
  Icon: (props: IconProps) => ReactNode;
  label: string;
  isOn?: boolean;
  onPress?: () => void;
}

function FilmButton({ Icon, label, isOn, onPress }: ButtonProps) {
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-pressed={isOn}
      aria-disabled={!onPress}
      disabled={!onPress}
      onPress={onPress}
      style={[
        styles.button,
        isOn && { backgroundColor: `${colors.primary}33` },
        !onPress && styles.off,
      ]}
    >
      <Icon size={24} color={isOn ? colors.primary : '#FFFFFF'} />
    </Pressable>
  );
}

// On the film, which is dark in both palettes.
const styles = StyleSheet.create({
  place: { position: 'absolute', pointerEvents: 'box-none' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    height: HEADER_HEIGHT,
    paddingHorizontal: spacing.xs,
  },
  heading: { flex: 1 },
  title: { height: 44, justifyContent: 'center' },
  name: {
    ...typography.body,
    fontWeight: typography.weights.semibold,
    color: '#FFFFFF',
    textShadowColor: '#000000',
    textShadowRadius: 4,
  },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 44,
    borderRadius: borderRadius.full,
  },
  off: { opacity: 0.4 },
});
