import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { CodeReader } from '@/platform/CodeReader';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { ChevronLeftIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { AdaptiveSafeAreaView } from './AdaptiveSafeAreaView';
import { KeyboardRoom } from './KeyboardRoom';
import { Pressable } from './Pressable';

interface Props {
  title: string;
  /** What to hold into the frame. */
  instructions: string;
  /** Below the instructions. */
  hint?: ReactNode;
  /** The place for the code, in points. */
  frame: { width: number; height: number };
  /** Covers the camera's picture while a code is being dealt with. */
  busyText?: string | null;
  /** Told again and again for as long as the code is in view. */
  onCode: (text: string) => void;
  onBack: () => void;
  /** To enter a code without the camera, at the bottom: the screen then stays where there is none. */
  otherWay?: ReactNode;
}

/** A screen that reads codes. Without a camera it says so, and goes back when there is no other way. */
export function CodeScanner(props: Props) {
  const { title, instructions, hint, frame, busyText, onCode, onBack, otherWay } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [attempt, setAttempt] = useState(1);
  // In a tab that lies behind another it would go on reading, and keep the camera.
  const isFocused = useIsFocused();

  const tellNoCamera = () => {
    if (!otherWay) onBack();
    showDialog({
      title: t('photos.permissionDenied'),
      message: t('photos.cameraNeededForCodes'),
    });
  };
  const offerRetry = (cause: unknown) => {
    logger.error('[CodeScanner] Codes can not be read:', cause);
    showDialog({
      title: t('common.error'),
      message: t('common.loadFailed'),
      buttons: [
        { text: t('common.retry'), onPress: () => setAttempt(attempt + 1) },
        { text: t('common.cancel'), style: 'cancel', onPress: onBack },
      ],
    });
  };
  return (
    <View style={styles.screen}>
      {isFocused && (
        <CodeReader
          key={attempt}
          onCode={onCode}
          onNoCamera={tellNoCamera}
          onFailure={offerRetry}
        />
      )}
      <AdaptiveSafeAreaView style={styles.cover}>
        <View style={styles.header}>
          <Pressable
            role="button"
            aria-label={t('common.goBack')}
            onPress={onBack}
            style={styles.back}
          >
            <ChevronLeftIcon size={28} color={white} />
          </Pressable>
          <Text role="heading" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <View style={styles.back} />
        </View>
        <View style={styles.middle}>
          <View style={[styles.frame, frame]}>
            <View style={styles.laser} />
          </View>
          <View style={styles.texts}>
            <Text style={styles.text}>{instructions}</Text>
            {hint}
          </View>
        </View>
        {otherWay && (
          <KeyboardRoom>
            <View style={styles.otherWay}>{otherWay}</View>
          </KeyboardRoom>
        )}
      </AdaptiveSafeAreaView>
      {busyText ? (
        <View style={styles.busy}>
          <View style={styles.busyCard}>
            <ActivityIndicator size="large" color={colors.primary} />
            <Text style={styles.busyText}>{busyText}</Text>
          </View>
        </View>
      ) : null}
    </View>
  );
}

/** Above the camera's picture, whatever the palette. */
export const white = '#FFFFFF';
const shade = (opacity: number) => `rgba(0, 0, 0, ${opacity})`;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: '#000000' },
    cover: { backgroundColor: 'transparent' },
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      paddingHorizontal: spacing.sm,
      backgroundColor: shade(0.5),
    },
    back: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
    title: { ...typography.h3, flex: 1, color: white, textAlign: 'center' },
    middle: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.md,
      padding: spacing.md,
      pointerEvents: 'none',
    },
    frame: {
      maxWidth: '100%',
      justifyContent: 'center',
      borderWidth: 2,
      borderColor: colors.primary,
      borderRadius: borderRadius.lg,
    },
    laser: { height: 2, marginHorizontal: spacing.md, backgroundColor: colors.primary },
    texts: {
      alignItems: 'center',
      gap: spacing.xs,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: shade(0.6),
    },
    text: { ...typography.body, color: white, textAlign: 'center' },
    otherWay: {
      alignSelf: 'center',
      width: '100%',
      maxWidth: 600,
      padding: spacing.md,
    },
    busy: {
      ...StyleSheet.absoluteFill,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: shade(0.8),
    },
    busyCard: {
      alignItems: 'center',
      gap: spacing.md,
      padding: spacing.xl,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    busyText: { ...typography.body, color: colors.text },
  }),
);
