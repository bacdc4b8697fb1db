import { type ReactNode, useState } from 'react';
import { Modal, StyleSheet, useWindowDimensions } from 'react-native';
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
      <ModalRoot>
        <SafeAreaProvider>
          <AppModalSurface
            placement={placement}
            onPressOutside={ignoresTapsOutside ? undefined : onClose}
          >
            {children}
          </AppModalSurface>
        </SafeAreaProvider>
      </ModalRoot>
    </Modal>
  );
}

/** The modal is a window of its own: gestures and insets of the app's root end there. */
function ModalRoot({ children }: { children: ReactNode }) {
  const { width, height, scale } = useWindowDimensions();
  const [firstScale] = useState(scale);
  // Android tells an open modal its new size only when it has other pixels: not when the phone's settings
  // make everything larger.
  const style = scale === firstScale ? styles.root : { width, height };
  return <GestureRoot style={style}>{children}</GestureRoot>;
}

const styles = StyleSheet.create({ root: { flex: 1 } });
