import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import type { AppModalProps } from './AppModal.types';
import { KeyboardRoom } from './KeyboardRoom';
import { ToastLayer } from './ToastProvider';

interface Props {
  placement: NonNullable<AppModalProps['placement']>;
  onPressOutside?: () => void;
  children: ReactNode;
}

/** The card or sheet that a modal's content lies on, and the dimmed screen around it. */
export function AppModalSurface({ placement, onPressOutside, children }: Props) {
  const styles = useStyles();
  if (placement === 'full') {
    return (
      <>
        {children}
        <ToastLayer />
      </>
    );
  }
  return (
    <KeyboardRoom style={[styles.backdrop, styles[placement]]}>
      {/* No button: those who don't point at the screen go back instead. */}
      <View
        style={StyleSheet.absoluteFill}
        onStartShouldSetResponder={() => true}
        onResponderRelease={onPressOutside}
      />
      <SafeAreaView
        edges={placement === 'bottom' ? ['bottom'] : []}
        style={[styles.surface, placement === 'bottom' ? styles.sheet : styles.card]}
      >
        {children}
      </SafeAreaView>
      <ToastLayer />
    </KeyboardRoom>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    backdrop: { flex: 1, alignItems: 'center', backgroundColor: '#000000B3' },
    center: { justifyContent: 'center' },
    bottom: { justifyContent: 'flex-end' },
    surface: { gap: spacing.md, padding: spacing.lg, backgroundColor: colors.surface },
    card: { width: '90%', maxWidth: 450, maxHeight: '85%', borderRadius: borderRadius.lg },
    sheet: {
      width: '100%',
      maxWidth: 600,
      maxHeight: '80%',
      borderTopLeftRadius: borderRadius.lg,
      borderTopRightRadius: borderRadius.lg,
    },
  }),
);
