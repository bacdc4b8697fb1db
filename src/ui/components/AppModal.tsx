import { Modal, StyleSheet } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { AppModalProps } from './AppModal.types';
import { AppModalSurface } from './AppModalSurface';
import { GestureRoot } from './GestureRoot';

/** Everything that opens above the screens: forms, sheets and dialogs. The latest is on top. */
export function AppModal(props: AppModalProps) {
  const { visible, onClose, ignoresTapsOutside, placement = 'full', testID, children } = props;
  const colors = useColors();
  useCoverLastPress(visible);
  return (
    <Modal
      visible={visible}
      onRequestClose={() => onClose?.()}
      animationType={placement === 'center' ? 'fade' : 'slide'}
      transparent={placement !== 'full'}
      backdropColor={colors.background}
      testID={testID}
    >
      {/* The modal is a window of its own: gestures and insets of the app's root end there. */}
      <GestureRoot style={styles.root}>
        <SafeAreaProvider>
          <AppModalSurface
            placement={placement}
            onPressOutside={ignoresTapsOutside ? undefined : onClose}
          >
            {children}
          </AppModalSurface>
        </SafeAreaProvider>
      </GestureRoot>
    </Modal>
  );
}

const styles = StyleSheet.create({ root: { flex: 1 } });
